# One colour at the top and one at the foot.

shader Creakhall Attic Sky
like Flat
_ColorTop color 0.1 0.1 0.3 1
_ColorBottom color 0.5 0.3 0.6 1
fragment:
  result = vec4(mix(_ColorBottom.rgb, _ColorTop.rgb, smoothstep(0.0, 1.0, 1.0 - uv.y)), 1.0);

# A stream that ends at a height.
shader Creakhall Tea Stream
like Flat
_FadeStart float 0
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  result.a *= smoothstep(_FadeStart - 0.06, _FadeStart + 0.06, worldPosition.y);
