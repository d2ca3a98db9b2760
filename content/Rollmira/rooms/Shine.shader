# A gleam runs over the thing once, from the left, in the first second of _CustomTime: here is something to touch.
shader Rollmira Shine
like Room
_CustomTime float 0
share float along
vertex:
  along = position.x + 0.7 * position.y - 0.4 * position.z;
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  float away = (along - (_CustomTime * 3.2 - 2.2)) * 6.0;
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition) + vec3(0.28) * exp(-away * away), worldPosition);
