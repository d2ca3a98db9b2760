# One colour, blended by its alpha.

shader Mirel/Transparent Color
queue transparent
_Color color 1 1 1 1
blend alpha
cull off
write color
fragment:
  result = _Color * color;

# Lines and areas of tools and diagrams; blending and culling are the caller's choice.
shader Hidden/Internal-Colored
like Mirel/Transparent Color
_SrcBlend float 5
_DstBlend float 10
_Cull float 0
blend _SrcBlend _DstBlend
cull _Cull
