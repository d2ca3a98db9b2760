# The doll's skin, and what is made of the same stuff: in the shade paint grows deeper and warmer, never grey, and an edge
# of light runs round it.

shader Skin
like Lit
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  float most = max(result.r, max(result.g, result.b)), least = min(result.r, min(result.g, result.b));
  float strength = (most - least) / max(most, 0.01), mean = dot(light, vec3(0.34, 0.33, 0.33));
  // Strong colours aren't darkened by the violet shade that suits white, but deepened: much like a power of them from 1 to
  // 1.5, which takes longer.
  vec3 deep = result.rgb * mix(vec3(1.0), sqrt(result.rgb), clamp(2.2 * (1.0 - mean), 0.0, 1.0));
  result.rgb = mix(result.rgb * light, deep * mix(1.0, mean, 0.45), strength);
  float edge = 1.0 - abs(dot(n, normalize(Eye - worldPosition)));
  result.rgb += (0.04 + 0.12 * result.rgb) * edge * edge * edge;
