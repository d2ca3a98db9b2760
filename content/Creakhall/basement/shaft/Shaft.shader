# The deeper the cab is, the less light is in it.
shader Creakhall Cab
like Room
_OverlayOpacity float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= mix(AllLight(n, worldPosition), vec3(1.0), uv2.x) * mix(vec3(1.0), vec3(0.3, 0.24, 0.5), _OverlayOpacity);

# Who hides in a hole goes dark.
shader Creakhall Wall Eyes
like Room
_Tint float 1
fragment:
  vec3 n = normalize(worldNormal);
  result = color;
  result.rgb *= AllLight(n, worldPosition) * _Tint;
