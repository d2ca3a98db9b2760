# Juice that whirls in a jar. _Offset: how far it has turned, and how low its surface lies.
shader Simmerly Juice
like Flat
_Offset vector 0 0 0 0
fragment:
  vec4 glass = texture(_MainTex, uv);
  float turned = uv.x * 2.0 + _Offset.x, slant = 0.05 * sin(turned * 6.28), bend = 2.2 * (uv.x - 0.5) * (uv.x - 0.5);
  float surface = 0.42 - _Offset.y + slant - 0.12 + 0.3 * bend;
  float streak = smoothstep(0.55, 1.0, sin((turned + uv.y * 0.8) * 12.56));
  result = glass * _Color * color;
  result.rgb = mix(result.rgb, vec3(1.0), 0.28 * streak + 0.35 * smoothstep(0.03, 0.0, abs(uv.y - surface)));
  result.a *= smoothstep(0.0, 0.02, surface - uv.y);
