# Brightens what it falls on: its colours are in the normals, its strength in the vertices.

shader Hushwick/Light
like Vornalet/Content/Hushwick/Gaspo/Normal as Color
queue transparent
_Intensity float 1
blend add
write color
fragment:
  result = vec4(normal * 2.0 * _Intensity * color.a, color.a);
