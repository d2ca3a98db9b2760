# Pictures that the moon shines on: _Color is its light. Without _Tint they are grey.

shader Creakhall Moonlit
like Flat
_Color color 0 0 0 1
_Tint float 1
fragment:
  result = texture(_MainTex, uv) * color;
  result.rgb = mix(vec3(dot(result.rgb, vec3(0.3, 0.6, 0.1))) * vec3(0.8, 0.9, 1.3), result.rgb, _Tint) + _Color.rgb;

# Solids of which it does the same.
shader Creakhall Moonlit Solid
like Lit
_Color color 0 0 0 1
fragment:
  result = color;
  result.rgb = result.rgb * (_AmbientColor.rgb + _KeyColor.rgb * Light(normalize(worldNormal), _KeyDirection.xyz)) + _Color.rgb;

# They glow while they hurry.
shader Creakhall Dots
like Flat Solid
_Progress float 1
fragment:
  result = vec4(mix(vec3(1.0, 0.95, 0.6), color.rgb, _Progress), 1.0);
