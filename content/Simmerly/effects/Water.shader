# Water or oil, seen from above. _Waves: how bright the light on it is, and how far the waves have come.

shader Simmerly Water
like Flat
_Waves vector 0.15 0 0 0
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  vec2 at = (uv - 0.5) * 7.5;
  float t = _Waves.y;
  float wave = sin(at.x * 1.9 + t + sin(at.y * 1.1 + t * 0.6) * 1.2) +
               sin(at.y * 2.3 - t * 1.2 + sin(at.x * 1.4 - t * 0.5) * 1.1) + sin((at.x - at.y) * 1.5 + t * 0.8);
  result.rgb += (1.0 - smoothstep(0.0, 0.4, abs(wave))) * _Waves.x;
  result.rgb *= 1.0 - 0.22 * smoothstep(0.36, 0.5, length(uv - 0.5));
