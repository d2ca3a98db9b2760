# What isn't won yet: a shape without colours.
shader Creakhall Dust
like Room
fragment:
  vec3 n = normalize(worldNormal);
  result = vec4(vec3(0.13, 0.2, 0.27) * (0.7 + 0.5 * n.y) * AllLight(n, worldPosition), 1.0);
