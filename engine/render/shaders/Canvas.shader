# What canvases draw. The stencil buffer counts the mask shapes that a place lies in.
shader Canvas
like Flat
_StencilID float 0
_StencilOp float 0
_StencilPassOp float 0
_ShapeOnly float 0
stencil _StencilID _StencilOp _StencilPassOp
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  result.a *= _Alpha;
  if (_ShapeOnly > 0.5) {
    if (result.a < 0.002) discard;
    result.a = 0.0;
  }
