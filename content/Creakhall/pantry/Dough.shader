# Dough in the light of its room. The faster it is whirled about, the more lumps it has.

shader Creakhall Dough
like Room
_Strength float 0
vertex:
  position += normal * _Strength * (sin(position.y * 9.0) + sin(position.x * 7.0 + position.z * 5.0));
