# Food with an inside. Its two textures show it raw and cooked; the alpha of the second says how late a place is done,
# so that heat works in patches, and from outside inwards. Vertex colours lie on it like sauce.

shader Food
like Lit
_AmbientColor color 0.87 0.855 0.85 1
_KeyColor color 0.19 0.185 0.15 1
_KeyDirection vector 0.4 -0.75 0.6 0
_FillColor color 0.03 0.03 0.05 1
_FillDirection vector -0.8 0.2 0.3 0
_SecTex texture white
_Blend float 0
_FriedFactor float 0
_ModColor color 1 1 1 1
_ModColorBlend float 0
functions:
  float Light(vec3 n, vec3 direction) {
    return clamp((dot(n, -normalize(direction)) + _Softness) / (1.0 + _Softness), 0.0, 1.0);
  }
  float Done(float amount, float late) { return smoothstep(0.0, 0.4, amount * 1.4 - late); }
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  vec4 raw = texture(_MainTex, uv), cooked = texture(_SecTex, uv);
  vec3 food = mix(raw.rgb, cooked.rgb, Done(max(_Blend, _FriedFactor), cooked.a));
  vec3 boiled = _ModColor.rgb * (0.6 + 0.55 * dot(food, vec3(0.3, 0.59, 0.11)));
  food = mix(food, boiled, 0.8 * Done(_ModColorBlend, cooked.a));
  food = mix(food, color.rgb, color.a) * light;
  // A wet skin shines a little; what was cut doesn't.
  vec3 look = normalize(Eye - worldPosition), h = normalize(look - normalize(_KeyDirection.xyz));
  if (uv.x > 0.5 && uv.y < 0.25) food += smoothstep(0.975, 0.992, dot(n, h)) * 0.1;
  result = vec4(food * _Color.rgb, 1.0);
