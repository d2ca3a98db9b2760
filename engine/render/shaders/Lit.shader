# Solids in soft light: a key light, and a fill light from another side, on an even ground. The lights are values for
# all shaders, so that a room sets them once; directions say where the light goes. Where uv2.x is 1, it shines by itself.

shader Lit
queue solid
_MainTex texture white
_Color color 1 1 1 1
_AmbientColor color 0.55 0.52 0.62 1
_KeyColor color 0.5 0.48 0.42 1
_KeyDirection vector -0.4 -0.8 0.5 0
_FillColor color 0.12 0.1 0.2 1
_FillDirection vector 0.8 0.2 0.3 0
_Softness float 0.5
_CullMode float 2
cull _CullMode
functions:
  float Light(vec3 n, vec3 direction) {
    // Reaches softly round to the far side.
    return clamp((dot(n, -normalize(direction)) + _Softness) / (1.0 + _Softness), 0.0, 1.0);
  }
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb *= mix(light, vec3(1.0), uv2.x);

shader Lit Transparent
like Lit
queue transparent
blend alpha
write color
