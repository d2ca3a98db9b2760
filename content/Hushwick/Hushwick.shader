# Pictures of the rooms, in the light that is drawn into _RT.

shader Hushwick Picture
like Flat
_RT texture white
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= texture(_RT, gl_FragCoord.xy * Target.zw).rgb;

# Drawn into _RT: lights what it falls on, most of all in the dark.

shader Hushwick SpotLight
like Flat
blend one-target one
fragment:
  vec4 light = texture(_MainTex, uv) * _Color * color;
  result = vec4(light.rgb * light.a, light.a);

# A figure's shadow. It leans to one side, and is nowhere darker than elsewhere.

shader Hushwick Shadow
like Blob Shadow
_HorizontalShift float 0.5
_StencilID float 32
stencil _StencilID notequal replace
vertex:
  position.x += _HorizontalShift * (2.0 - position.y);
fragment:
  result = _Color;
