# A picture as it is, with its alpha.

shader Copy
_MainTex texture white
cull off
depth off
write color
fragment:
  result = texture(_MainTex, uv);
