# Shapes that are not seen themselves.

# What lies behind it isn't drawn.
shader Mask
queue background
cull off
write depth

# Marks its place in the stencil buffer; others then test for the value.
shader Mask Stencil
queue background
_StencilID float 1
_StencilOp float 8
_StencilPassOp float 2
_Cutout float 0
_MainTex texture white
cull off
write nothing
stencil _StencilID _StencilOp _StencilPassOp
fragment:
  result = texture(_MainTex, uv);
  if (result.a < _Cutout) discard;

# A picture that is seen only where the stencil buffer has the value (or as the test says).
shader Flat Stencil
like Flat
_StencilID float 1
_StencilOp float 3
_StencilPassOp float 0
stencil _StencilID _StencilOp _StencilPassOp
