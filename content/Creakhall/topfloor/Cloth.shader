# A traveller's coat: the gold on it wanders slowly downwards.
shader Creakhall Traveller
like Room
_UVOffset float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  float gold = step(0.75, color.r) * step(0.5, color.g) * step(color.b, 0.45);
  float shine = 0.5 + 0.5 * sin(6.2832 * (worldPosition.y * 0.8 + _UVOffset));
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition) * (1.0 + 0.18 * gold * shine), worldPosition);
