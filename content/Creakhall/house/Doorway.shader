# Behind a door it is dark; as it opens, the light of the room falls on the floor and the walls there. Behind a
# shut one is nothing: it would be seen through windows beside it, and where the wall is gone.
shader Creakhall Doorway
like Room
_mask float 0
fragment:
  if (_mask <= 0.0) discard;
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  float open = clamp(_mask, 0.0, 1.0);
  vec3 lit = color.rgb * AllLight(n, worldPosition) * mix(vec3(0.4), vec3(2.3, 1.9, 1.5), open);
  result = vec4(mix(Hazy(lit, worldPosition), color.rgb, uv2.x), 1.0);
