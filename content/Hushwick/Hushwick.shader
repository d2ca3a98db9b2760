# Pictures of the rooms, in the light that is drawn into _RT.

shader Hushwick Picture
like Flat
_RT texture white
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= texture(_RT, gl_FragCoord.xy * Target.zw).rgb;
