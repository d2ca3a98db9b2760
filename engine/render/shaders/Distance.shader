# Shapes kept as distances from their edge in a picture's alpha (0.5 is the edge): sharp at every size, with an outline.

shader Distance
queue transparent
_MainTex texture white
_Color color 1 1 1 1
_OutlineColor color 0 0 0 0
_OutlineWidth float 0
blend alpha
cull off
write color
fragment:
  float inside = texture(_MainTex, uv).a;
  float soft = max(fwidth(inside), 0.002);
  float shape = smoothstep(0.5 - soft, 0.5 + soft, inside);
  float wide = smoothstep(0.5 - _OutlineWidth - soft, 0.5 - _OutlineWidth + soft, inside);
  vec4 fill = _Color * color;
  result = _OutlineWidth > 0.0 ? mix(_OutlineColor, fill, shape) : fill;
  result.a *= _OutlineWidth > 0.0 ? wide : shape;
