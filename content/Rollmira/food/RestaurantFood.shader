shader Restaurant Food
like Room
_SecTex texture white
_Blend float 0
_FriedFactor float 0
_ModColor color 1 1 1 1
_ModColorBlend float 0
_StackHighlightAmount float 0
_StackRemovalAmount float 0
_ShadowStrength float 0
share vec3 rest
vertex:
  rest = position;
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec4 raw = texture(_MainTex, uv), cooked = texture(_SecTex, uv);
  vec2 done = smoothstep(0.0, 0.4, vec2(max(_Blend, _FriedFactor), _ModColorBlend) * 1.4 - cooked.a);
  vec3 food = mix(raw.rgb, cooked.rgb, done.x);
  food = mix(food, _ModColor.rgb * (0.6 + 0.55 * dot(food, vec3(0.3, 0.59, 0.11))), 0.6 * done.y);
  // Sauces and spices lie there as dots, which grow, and meet at last.
  vec3 cell = floor(rest * 26.0), dice = vec3(dot(cell, vec3(127.1, 311.7, 74.7)), dot(cell, vec3(269.5, 183.3, 246.1)), dot(cell, vec3(113.5, 271.9, 124.6)));
  float amount = max(color.a, 0.0), spot = min(0.6 * sqrt(amount), 0.38), away = distance(rest * 26.0 - cell, 0.3 + 0.4 * fract(sin(dice) * 43758.5));
  float sauce = max(1.0 - smoothstep(0.7 * spot, spot + 0.001, away), smoothstep(0.5, 1.0, amount));
  // Food must look fresh in any light.
  food = mix(food, color.rgb, sauce) * mix(AllLight(n, worldPosition), vec3(1.0), 0.4);
  // A wet skin shines a little; what was cut doesn't.
  vec3 look = normalize(Eye - worldPosition), h = normalize(look - normalize(_KeyDirection.xyz));
  if (uv.x > 0.5 && uv.y < 0.25) food += smoothstep(0.975, 0.992, dot(n, h)) * 0.1;
  // It glows when more can be piled onto it, and blushes when it would have to go.
  food = mix(food, vec3(1.0, 0.97, 0.8), 0.35 * _StackHighlightAmount);
  food = mix(food, vec3(1.0, 0.35, 0.3), 0.4 * _StackRemovalAmount);
  result = vec4(food * _Color.rgb * (1.0 - _ShadowStrength), 1.0);

