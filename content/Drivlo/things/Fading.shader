# Dissolves as a whole while it stands between the car and the camera behind it (_Seen), where it is nearer to the camera
# than _Clear, and in a window around the way from there to the car: its place, and how wide it is there.
shader Drivlo Fading
like Lit
_Clear float 0
_Seen float 1
_Window vector 0 0 0 0
fragment:
  float grain = fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840)));
  vec3 way = _Window.xyz - Eye, here = worldPosition - Eye;
  float share = dot(here, way) / dot(way, way);
  bool opens = (1.0 - share) * length(way) > 3.0 && distance(here, way * share) < share * (_Window.w - grain);
  if (grain >= _Seen || length(here) < _Clear - 3.0 * grain || opens) discard;
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);
