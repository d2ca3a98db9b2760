# Solids in soft light that fade into the haze over the sea.

shader Tracklet Clay
like Lit
_HazeColor color 0.74 0.90 0.98 1
_HazeStart float 70
_HazeEnd float 330
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);
  float haze = clamp((distance(worldPosition, Eye) - _HazeStart) / (_HazeEnd - _HazeStart), 0.0, 1.0);
  result.rgb = mix(result.rgb, _HazeColor.rgb, haze * 0.85);

# What would stand between the camera and the train dissolves.
shader Tracklet Plants
like Tracklet Clay
_Clear float 0
fragment:
  float near = distance(worldPosition, Eye);
  if (near < _Clear - 4.0 * fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840)))) discard;
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);
  float haze = clamp((near - _HazeStart) / (_HazeEnd - _HazeStart), 0.0, 1.0);
  result.rgb = mix(result.rgb, _HazeColor.rgb, haze * 0.85);

# Steam that drifts past the camera thins out before it reaches it: in the cab it stays before the window.
shader Tracklet Smoke
like Flat
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  result.a *= _Alpha * smoothstep(2.2, 4.2, distance(worldPosition, Eye));
