# Toys on the shelf. They turn white while they are away, and pale when there are none left.

shader Drivlo Icon
like Lit
_Whiteness float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);
  result.rgb = mix(result.rgb, vec3(1.0, 0.98, 0.94), _Whiteness);
