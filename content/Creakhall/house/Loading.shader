# Comes out of the dark, and is light there.

shader Creakhall Loading
like Flat
_Invert float 0
_StartColor color 0 0 0 1
_Progress float 0
fragment:
  result = texture(_MainTex, uv) * color;
  result.rgb = mix(_StartColor.rgb, mix(result.rgb, 1.0 - result.rgb, _Invert), _Progress);
  result.a *= _Progress;
