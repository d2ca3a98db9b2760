# Things that the moon shines on: _Color is its light. Without _Tint they lose their own colours.

shader Creakhall Moonlit
like Room
_Color color 0 0 0 1
_Tint float 1
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * color;
  result.rgb = mix(vec3(dot(result.rgb, vec3(0.3, 0.6, 0.1))) * vec3(0.5, 0.55, 0.95), result.rgb, _Tint);
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition) + _Color.rgb;

# They glow while they hurry.
shader Creakhall Dots
like Flat Solid
_Progress float 1
fragment:
  result = vec4(mix(vec3(1.0, 0.95, 0.6), color.rgb, _Progress), 1.0);
