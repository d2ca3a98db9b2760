# A liquid in a flat vessel: a wavy surface at a share of the height (v of the picture), with a light line on top.

shader Liquid
queue transparent
_MainTex texture white
_Color color 0.3 0.6 1 0.9
_SurfaceColor color 1 1 1 0.6
_Progress float 0.5
_WaveHeight float 0.02
_WaveLength float 0.5
_WaveSpeed float 2
_SurfaceWidth float 0.02
blend alpha
cull off
write color
fragment:
  float wave = _WaveHeight * sin((uv.x / max(_WaveLength, 1e-3)) * 6.2831853 + Time.x * _WaveSpeed);
  float below = _Progress + wave - uv.y;
  float edge = fwidth(uv.y);
  result = texture(_MainTex, uv) * mix(_SurfaceColor, _Color, smoothstep(_SurfaceWidth - edge, _SurfaceWidth + edge, below));
  result *= color;
  result.a *= smoothstep(-edge, edge, below) * step(0.001, _Progress);
