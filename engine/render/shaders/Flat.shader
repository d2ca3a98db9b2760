# Pictures and flat colours, unlit.

shader Flat
also Vornalet/Content/Gizmoro/Unlit/Transparent Colored
queue transparent
_MainTex texture white
_Color color 1 1 1 1
_Alpha float 1
blend alpha
cull off
write color
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  result.a *= _Alpha;

# Hides what lies behind it.
shader Flat Solid
like Flat
queue solid
blend none
cull _CullMode
_CullMode float 2
write color depth

# Solid, with holes where the picture has none.
shader Flat Cutout
like Flat Solid
queue cutout
_Cutout float 0.5
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  if (result.a < _Cutout) discard;
