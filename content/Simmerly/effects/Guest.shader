# A guest in the light of the kitchen. _Color, how he feels, colours his skin only, and not hair, eyes and clothes.
shader Simmerly Guest
like Room
_Skin color 1 1 1 1
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * color;
  float skin = 1.0 - smoothstep(0.1, 0.25, distance(result.rgb, _Skin.rgb));
  result *= mix(vec4(1.0), _Color, skin);
  result.rgb = mix(Hazy(result.rgb * AllLight(n, worldPosition), worldPosition), result.rgb * _Sky.rgb, uv2.x);
