# A pipe that swells around what runs through it, and trembles there. _DeformLocalPosArray: where, and how big it is;
# _BulgeShape: how far one of size 1 pushes the skin out, and how far it reaches along the pipe.
shader Room Tube
like Room
_DeformLocalPosArray vectors 10
_BulgeShape vector 0.5 0.7 0 0
_SkewPosition vector 0 0 0 0
_SkewForce vector 0 0 0 0
vertex:
  vec3 place = position, leans = vec3(0.0);
  for (int i = 0; i < 10; ++i) {
    vec4 bulge = _DeformLocalPosArray[i];
    if (bulge.w <= 0.0) continue;
    vec3 way = (place - bulge.xyz) / (_BulgeShape.y * bulge.w);
    float swells = _BulgeShape.x * bulge.w * exp(-dot(way, way));
    position += normal * swells;
    leans += 2.0 * swells / (_BulgeShape.y * bulge.w) * (way - normal * dot(normal, way));
  }
  normal = normalize(normal + leans);
  vec3 away = place - _SkewPosition.xyz;
  if (_SkewPosition.w > 0.0) position += _SkewForce.xyz * exp(-dot(away, away) / (_SkewPosition.w * _SkewPosition.w));
