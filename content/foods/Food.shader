# Food with an inside. Its two textures show it raw and cooked; the alpha of the second says how late a place is done,
# so that heat works in patches, and from outside inwards. Vertex colours lie on it like sauce. Among flat pictures
# (LAYERED) food has hardly any depth: whatever has the higher _Layer covers it. Spices lie on it in specks, and the
# _Medium over it is what it swims in. Below _Floor it can't be seen.

shader Food
like Room
keywords LAYERED
_SecTex texture white
_Blend float 0
_FriedFactor float 0
_ModColor color 1 1 1 1
_ModColorBlend float 0
_Layer float 0
_Medium color 1 1 1 0
_Floor float -10000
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
  float rare = fract(dot(off, vec3(5.3, 3.1, 7.7))), speck = 0.5 * smoothstep(0.0, 0.12, 2.0 * sauce - 0.9 * rare);
  sauce = 1.0 - smoothstep(speck - 0.12, speck, distance(rest * 9.0 - cell, 0.36 + 0.28 * off));
  #endif
  food = mix(food, color.rgb, sauce) * mix(AllLight(n, worldPosition), vec3(1.0), 0.4);
  // A wet skin shines a little; what was cut doesn't.
  vec3 look = normalize(Eye - worldPosition), h = normalize(look - normalize(_KeyDirection.xyz));
  if (uv.x > 0.5 && uv.y < 0.25) food += smoothstep(0.975, 0.992, dot(n, h)) * 0.1;
  #ifdef LAYERED
  if (worldPosition.y < _Floor) discard;
  food = mix(food, _Medium.rgb, _Medium.a);
  #endif
  result = vec4(food * _Color.rgb, 1.0);

# Among flat pictures that lie above each other: each food is in front of all that was drawn before it. First the
# depth is emptied where it will be.
shader Food Clearing
like Flat Solid
cull off
depth always
write depth
vertex:
  push = -30.0;

shader Food Among Pictures
like Food
vertex:
  push = -6.0;
