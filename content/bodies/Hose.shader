# A hose that lies along the y axis of its links, and swells where a lump runs through it.
shader Room Hose
like Room
_DeformPosition vector 0 0 0 0
_DeformStrength float 0.6
_DeformSize float 0.09
vertex:
  vec3 lump = (Object * vec4(position, 1.0)).xyz - _DeformPosition.xyz;
  position.xz *= 1.0 + _DeformStrength * exp(-dot(lump, lump) / (_DeformSize * _DeformSize));
