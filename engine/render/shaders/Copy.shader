# A picture as it is, with its alpha.

shader Copy
_MainTex texture white
cull off
depth off
write color
fragment:
  result = texture(_MainTex, uv);

# To the same place of a picture of the same size.
shader Copy Pixels
like Copy
fragment:
  result = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
