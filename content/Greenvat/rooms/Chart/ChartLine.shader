# A line along which light spots run to its tip. _Flow: how far they have come, in spots.
shader Greenvat Chart Line
like Flat
_Flow float 0
fragment:
  float spot = smoothstep(0.3, 0.05, abs(fract(uv.x - _Flow) - 0.5));
  result = _Color * color;
  result.rgb = mix(result.rgb, vec3(1.0, 0.94, 0.78), 0.6 * spot);
  result.a *= _Alpha;
