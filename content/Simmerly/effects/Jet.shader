# A jet of water along a line: streaks of light and foam run down it. _TilingAndOffset: how often they come, and how far
# they have run.
shader Simmerly Jet
like Flat
_TilingAndOffset vector 1 1 0 0
fragment:
  vec2 at = uv * _TilingAndOffset.xy + _TilingAndOffset.zw;
  float across = 2.0 * uv.y - 1.0, turn = 6.2832 * at.x;
  float streaks = sin(turn + 1.7 * across) + 0.6 * sin(2.0 * turn - 3.0 * across + 1.0);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= 1.0 - 0.22 * across * across;
  result.rgb = mix(result.rgb, vec3(1.0), 0.85 * smoothstep(0.35, 1.1, streaks));
