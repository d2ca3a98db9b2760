# Where blobs are near each other, their shapes run together. Alpha is how thick it is there, in quarters.
shader Creakhall Slime Shape
like Flat Solid
_BlobPositionsArrayLength float 0
_BlobPositions vectors 20
_BlobDeforms vectors 20
_BlobColors vectors 20
_SlimeHorizontaLimits vector -20 20 0 0
fragment:
  float thick = 0.0;
  vec3 mixed = vec3(0.0);
  for (int i = 0; i < 20; ++i) {
    vec2 way = (worldPosition.xy - _BlobPositions[i].xy) / _BlobDeforms[i].xy;
    float share = pow(0.63 * pow(_BlobPositions[i].w, 0.6) / (dot(way, way) + 0.02), 1.5);
    share *= step(float(i) + 0.5, _BlobPositionsArrayLength);
    thick += share;
    mixed += share * _BlobColors[i].rgb;
  }
  thick *= step(_SlimeHorizontaLimits.x, worldPosition.x) * step(worldPosition.x, _SlimeHorizontaLimits.y);
  result = vec4(mixed / max(thick, 0.0001), clamp(thick * 0.25, 0.0, 1.0));

# Shows that shape. It gives way to what a trunk blows, and reaches for one that sucks.
shader Creakhall Slime
like Room
queue transparent
blend alpha
write color
keywords SHINY
_SlimeView matrix
_BlowPosition vector 0 0 1 0
fragment:
  vec2 way = worldPosition.xy - _BlowPosition.xy;
  vec2 place = worldPosition.xy + normalize(way + vec2(0.001)) * _BlowPosition.w * 0.08 * _BlowPosition.z * exp(-0.25 * dot(way, way));
  vec4 seen = _SlimeView * vec4(place, 0.0, 1.0);
  vec4 slime = texture(_MainTex, seen.xy / seen.w * 0.5 + 0.5);
  float edge = smoothstep(0.215, 0.265, slime.a);
  result = vec4(slime.rgb * AllLight(vec3(0.0, 0.3, -0.95), worldPosition) * (0.72 + 0.28 * smoothstep(0.25, 0.7, slime.a)), edge);
  #ifdef SHINY
  result.rgb += 0.12 * smoothstep(0.27, 0.33, slime.a) * (1.0 - smoothstep(0.33, 0.42, slime.a));
  #endif
