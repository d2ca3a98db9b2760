# What stands between the car and the camera behind it dissolves.
shader Drivlo Tall
like Lit
_Clear float 10
fragment:
  if (distance(worldPosition, Eye) < _Clear - 3.0 * fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840)))) discard;
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);
