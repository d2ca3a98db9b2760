# Shows how far a lever is up: filled from below up to _UVCutout.
shader Rollmira Level
like Room
_UVCutout float 0.5
_Height float 0.7
share float high
vertex:
  high = position.y / _Height + 0.5;
fragment:
  if (high > _UVCutout) discard;
  result = vec4(color.rgb * _Color.rgb, 1.0);
