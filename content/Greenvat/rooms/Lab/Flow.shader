# A pipe that bulges where a lump of water runs through it: each has a place, and a size.

shader Greenvat Flow
like Lit
_DeformLocalPos0 vector 0 42 0 0
_DeformLocalPos1 vector 0 42 0 0
_DeformLocalPos2 vector 0 42 0 0
functions:
  float Bulge(vec3 place, vec4 lump) {
    vec3 way = place - lump.xyz;
    return lump.w * exp(-dot(way, way) * 1.6);
  }
  float Light(vec3 n, vec3 direction) {
    return clamp((dot(n, -normalize(direction)) + _Softness) / (1.0 + _Softness), 0.0, 1.0);
  }
vertex:
  float bulges = Bulge(position, _DeformLocalPos0) + Bulge(position, _DeformLocalPos1) + Bulge(position, _DeformLocalPos2);
  position += normalize(normal) * bulges * 0.4;
