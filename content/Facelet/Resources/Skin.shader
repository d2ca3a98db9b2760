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
  // Strong colours aren't darkened by the violet shade that suits white, but deepened.
  vec3 deep = pow(result.rgb, vec3(1.0 + 1.1 * clamp(1.0 - mean, 0.0, 1.0)));
  result.rgb = mix(result.rgb * light, deep * mix(1.0, mean, 0.45), strength);
  float edge = 1.0 - abs(dot(n, normalize(Eye - worldPosition)));
  result.rgb += (0.04 + 0.12 * result.rgb) * edge * edge * edge;
