# Meshes that keep their colours in the normals, as flip-books do. Unlit.

shader Vornalet/Content/Hushwick/Gaspo/Normal as Color
_ColorMultiplier float 1
cull off
fragment:
  result = vec4(normal * _ColorMultiplier, 1.0) * color;

# The same in the light that was drawn into _RT, as large as the screen.
shader Vornalet/Content/Hushwick/Gaspo/RTLighting Normal as Color
like Vornalet/Content/Hushwick/Gaspo/Normal as Color
_RT texture white
fragment:
  result = vec4(normal * _ColorMultiplier * texture(_RT, gl_FragCoord.xy * Target.zw).rgb, 1.0) * color;

# Everything in one colour, for drawing lights into a picture.
shader Vornalet/Content/Hushwick/Hidden/Light Flat Color
_LightColor color 1 1 1 1
cull off
fragment:
  result = _LightColor;
