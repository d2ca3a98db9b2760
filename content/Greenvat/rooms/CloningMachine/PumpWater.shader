# Water in a glass, whose surface is 3 above its foot. _Waves: how far they have come.
shader Greenvat Pump Water
like Room
_Waves float 0
vertex:
  float top = smoothstep(2.4, 3.4, position.y);
  position.y += top * (0.13 * sin(position.x * 4.0 + _Waves) + 0.07 * sin(position.x * 7.0 - 1.3 * _Waves));
