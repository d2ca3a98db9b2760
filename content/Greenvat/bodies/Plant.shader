# Plants that walk about. Their tint reaches softly from their feet up to _TintStart; _PlantPosition is where they stand.

shader Greenvat Plant
like Lit
_TintColor color 1 1 1 1
_TintAmount float 0
_TintStart float 10
_GreenTintAmountMultiplier float 0
_PlantPosition vector 0 0 0 0
_SilhouetteColor color 1 1 1 1
_SilhouetteAmount float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  float high = worldPosition.y - _PlantPosition.y, reached = 1.0 - smoothstep(_TintStart * 0.7 - 0.4, _TintStart + 0.4, high);
  float green = clamp((result.g - max(result.r, result.b)) * 4.0, 0.0, 1.0);
  float amount = clamp(_TintAmount * reached * (1.0 + green * _GreenTintAmountMultiplier), 0.0, 1.0);
  result.rgb = mix(result.rgb, result.rgb * _TintColor.rgb, amount) * mix(light, vec3(1.0), uv2.x);
  result.rgb = mix(result.rgb, _SilhouetteColor.rgb, _SilhouetteAmount);
