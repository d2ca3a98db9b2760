# Light: added to what is there.

shader Glow
queue transparent
_MainTex texture white
_TintColor color 1 1 1 1
_Alpha float 1
blend add
cull off
write color
fragment:
  result = texture(_MainTex, uv) * _TintColor * color;
  result.a *= _Alpha;
