# Soft dark patches under things.

shader Blob Shadow
queue transparent
_Color color 0.105 0.07 0.22 0.35
_Softness float 0.6
blend alpha
cull off
write color
fragment:
  float r = length(uv * 2.0 - 1.0);
  result = _Color * color;
  result.a *= 1.0 - smoothstep(1.0 - _Softness, 1.0, r);

# Shadows that lie on each other don't grow darker.
shader Blob Shadow Once
like Blob Shadow
_StencilID float 32
stencil _StencilID notequal replace
fragment:
  float r = length(uv * 2.0 - 1.0);
  if (r > 1.0) discard;
  result = _Color * color;
  result.a *= 1.0 - smoothstep(1.0 - _Softness, 1.0, r);
