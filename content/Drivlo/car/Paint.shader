# The body's own colour, with dots of paint over it.

shader Drivlo Paint
like Lit
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  vec4 dots = texture(_MainTex, uv);
  result = vec4(mix(_Color.rgb, dots.rgb, dots.a) * color.rgb * light, 1.0);
