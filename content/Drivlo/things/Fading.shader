# Dissolves as a whole while it stands between the car and the camera behind it (_Seen), and where it is nearer to the
# camera than _Clear.
shader Drivlo Fading
like Lit
_Clear float 0
_Seen float 1
fragment:
  float grain = fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840)));
  if (grain >= _Seen || distance(worldPosition, Eye) < _Clear - 3.0 * grain) discard;
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);
