shader Restaurant Food
like Room
keywords LAYERED
_SecTex texture white
_Blend float 0
_FriedFactor float 0
_ModColor color 1 1 1 1
_ModColorBlend float 0
_Layer float 0
share vec3 rest
vertex:
  rest = position;
  #ifdef LAYERED
  push = _Layer - 60.0 - 0.98 * (View * Object * vec4(position, 1.0)).z;
  #endif
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec4 raw = texture(_MainTex, uv), cooked = texture(_SecTex, uv);
  vec2 done = smoothstep(0.0, 0.4, vec2(max(_Blend, _FriedFactor), _ModColorBlend) * 1.4 - cooked.a);
  vec3 food = mix(raw.rgb, cooked.rgb, done.x);
  food = mix(food, _ModColor.rgb * (0.6 + 0.55 * dot(food, vec3(0.3, 0.59, 0.11))), 0.6 * done.y);
  // Food must look fresh in any light.
  float sauce = color.a;
  #ifdef LAYERED
  vec3 cell = floor(rest * 9.0), off = fract(sin(vec3(dot(cell, vec3(127.1, 311.7, 74.7)), dot(cell, vec3(269.5, 183.3, 246.1)), dot(cell, vec3(113.5, 271.9, 124.6)))) * 43758.5);
  float speck = sqrt(sauce) * 0.95;
  sauce = 1.0 - smoothstep(speck - 0.12, speck, distance(rest * 9.0 - cell, 0.3 + 0.4 * off));
  #endif
  food = mix(food, color.rgb, sauce) * mix(AllLight(n, worldPosition), vec3(1.0), 0.4);
  // A wet skin shines a little; what was cut doesn't.
  vec3 look = normalize(Eye - worldPosition), h = normalize(look - normalize(_KeyDirection.xyz));
  if (uv.x > 0.5 && uv.y < 0.25) food += smoothstep(0.975, 0.992, dot(n, h)) * 0.1;
  result = vec4(food * _Color.rgb, 1.0);

