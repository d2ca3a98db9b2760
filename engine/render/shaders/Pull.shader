# Soft things: vertices are pulled toward points (xyz, in the object's own space; w says how strongly).

shader Pull
queue solid
_MainTex texture white
_Color color 1 1 1 1
_DeformPosition vector 0 0 0 0
_DeformPosition1 vector 0 0 0 0
_DeformPosition2 vector 0 0 0 0
_DeformSize float 1
cull _CullMode
_CullMode float 2
functions:
  vec3 Pulled(vec3 from, vec4 point, float size) {
    vec3 way = point.xyz - from;
    return way * point.w * exp(-dot(way, way) / max(size * size, 1e-4));
  }
vertex:
  vec3 rest = position;
  position += Pulled(rest, _DeformPosition, _DeformSize);
  position += Pulled(rest, _DeformPosition1, _DeformSize);
  position += Pulled(rest, _DeformPosition2, _DeformSize);
fragment:
  result = texture(_MainTex, uv) * _Color * color;

# Pushed away from the points instead: lumps in a hose.
shader Bulge
like Pull
vertex:
  vec3 rest = position;
  position -= Pulled(rest, _DeformPosition, _DeformSize);
  position -= Pulled(rest, _DeformPosition1, _DeformSize);
  position -= Pulled(rest, _DeformPosition2, _DeformSize);
