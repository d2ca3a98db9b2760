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

# Flat shadows, which don't grow darker where they lie on each other.
shader Blob Shadow Once
like Blob Shadow
_StencilID float 32
stencil _StencilID notequal replace
fragment:
  if (length(uv * 2.0 - 1.0) > 1.0) discard;
  result = _Color * color;

# A closed shape that darkens whatever solid surface lies inside it, bent or flat: marks where its front is seen, draws
# where its back is hidden, and takes the marks away.
shader Shadow Volume
queue 2600
_Color color 0.105 0.07 0.22 0.35
_StencilID float 33
write nothing
stencil _StencilID always replace
pass
blend alpha
cull front
depth greater
write color
stencil _StencilID equal zero
fragment:
  result = _Color * color;
pass
cull off
depth always
write nothing
stencil 0 always replace

# The same in two materials: when all are marked before any is drawn, they don't add up.
shader Shadow Volume Start
queue 2600
_StencilID float 33
write nothing
stencil _StencilID always replace

shader Shadow Volume End
queue 2601
_Color color 0.105 0.07 0.22 0.35
_StencilID float 33
blend alpha
cull front
depth greater
write color
stencil _StencilID equal zero
fragment:
  result = _Color * color;
