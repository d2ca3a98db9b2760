# Plants in pots: all of them sways, further up a little more and later. Each kind of piece has its own strength.

shader Greenvat Potted
like Lit
_PottedPlantPosition vector 0 0 0 0
_PlantTimeOffset float 0
_SwayStartOffset float 0
_HorizontalSwaying float 0
_HorizontalSwayingOffset float 0
_HorizontalSwayingSpeed float 0
_VerticalSwaying float 0
_VerticalSwayingOffset float 0
_VerticalSwayingSpeed float 0
vertex:
  vec3 place = (Object * vec4(position, 1.0)).xyz - _PottedPlantPosition.xyz;
  float high = max(place.y - _SwayStartOffset, 0.0), time = Time.x + _PlantTimeOffset;
  float aside = sin(time * _HorizontalSwayingSpeed - high * _HorizontalSwayingOffset) * _HorizontalSwaying * high;
  float up = sin(time * _VerticalSwayingSpeed + abs(place.x) * 2.0 - high * _VerticalSwayingOffset) * _VerticalSwaying;
  position += inverse(mat3(Object)) * vec3(aside, up * min(abs(place.x), 1.0), 0.0);
