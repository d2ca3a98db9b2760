# Light below a lamp, in which waves run down. _Wiggle: how close they are, where they are, how wide they swing.
shader Greenvat Beam
like Room Glass
_Wiggle vector 1 0 0 0
vertex:
  float deep = max(0.0, -position.y - 2.4);
  position.x += _Wiggle.z * min(1.0, deep / 4.0) * sin(position.y * _Wiggle.x + _Wiggle.y);
