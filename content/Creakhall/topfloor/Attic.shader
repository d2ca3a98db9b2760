# A traveller's coat: the gold on it wanders slowly downwards.
shader Creakhall Traveller
like Room
_UVOffset float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  float gold = step(0.75, color.r) * step(0.5, color.g) * step(color.b, 0.45);
  float shine = 0.5 + 0.5 * sin(6.2832 * (worldPosition.y * 0.8 + _UVOffset));
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition) * (1.0 + 0.18 * gold * shine), worldPosition);

# What falls through the sky is lit where the middle of all is.
shader Creakhall Toys In The Sky
like Lit
_maskPosition vector 0 0 0 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  float near = 1.0 - smoothstep(2.0, 20.0, distance(worldPosition.xy, _maskPosition.xy));
  result = vec4(color.rgb * _Color.rgb * light * (0.85 + 0.35 * near), 1.0);

# The ball on the antenna bulges as its cube thinks. _DeformScale: how far, how finely, and when.
shader Creakhall Antenna Ball
like Room
_SecondaryColor color 1 1 1 1
_DeformScale vector 0 1 0 0
vertex:
  float bulge = sin(position.y * _DeformScale.y + _DeformScale.z) + cos(position.x * _DeformScale.y - _DeformScale.z * 1.3);
  position += normal * bulge * _DeformScale.x;
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  float top = clamp(0.5 + 0.5 * n.y, 0.0, 1.0);
  result = vec4(mix(_Color.rgb, _SecondaryColor.rgb, top * top) * (0.5 + 0.6 * AllLight(n, worldPosition)), 1.0);

# Twists about its own axis.
shader Creakhall Antenna
like Room
_Angle float 0
vertex:
  float turn = _Angle * position.y, c = cos(turn), s = sin(turn);
  position.xz = vec2(c * position.x - s * position.z, s * position.x + c * position.z);

# Pumped up, it becomes round, and red with effort.
shader Creakhall Inflate Cube
like Room
_DeformWeight float 0
_ColorTransition float 0
vertex:
  vec3 way = position - vec3(0.0, 0.8, 0.0);
  position = mix(position, vec3(0.0, 0.8, 0.0) + normalize(way) * mix(length(way), 0.92, 0.85), 0.8 * _DeformWeight);
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  float blue = clamp(2.0 * (result.b - result.r), 0.0, 1.0);
  result.rgb = mix(result.rgb, vec3(0.93, 0.35, 0.5), 0.85 * _ColorTransition * blue);
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);

# A side of the cube that unfolds. It lies over a plate as cloth would. _PlateOffsetInfo: how far that reaches, how
# softly it ends, and how high.
shader Creakhall Unfold Face
like Room
_PlatePosition0 vector 0 0 0 0
_PlatePosition1 vector 0 0 0 0
_PlatePosition2 vector 0 0 0 0
_PlateOffsetInfo0 vector 0 1 0 0
_PlateOffsetInfo1 vector 0 1 0 0
_PlateOffsetInfo2 vector 0 1 0 0
vertex:
  vec2 place = (Object * vec4(position, 1.0)).xz;
  float lift = 0.0;
  for (int i = 0; i < 3; ++i) {
    vec4 plate = i == 0 ? _PlatePosition0 : i == 1 ? _PlatePosition1 : _PlatePosition2;
    vec4 info = i == 0 ? _PlateOffsetInfo0 : i == 1 ? _PlateOffsetInfo1 : _PlateOffsetInfo2;
    lift = max(lift, info.z * (1.0 - clamp((distance(place, plate.xz) - info.x) / info.y, 0.0, 1.0)));
  }
  position += inverse(mat3(Object)) * vec3(0.0, lift, 0.0);

# Dots wander over a small cube, but not over its face. _TimePanner: 0..1, a round.
shader Creakhall Beat Cube
like Room
_CubeColor color 1 1 1 1
_PatternColor color 1 1 1 1
_CenterOverlayColor color 1 1 1 0
_TimeSignX float 1
_TimeSignY float 1
_TimePanner float 0
share vec3 rest
vertex:
  rest = position - vec3(0.0, 0.45, 0.0);
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0), far = abs(rest);
  vec2 side = far.x > max(far.y, far.z) ? rest.zy : far.y > far.z ? rest.xz : rest.xy;
  vec2 cell = fract(side * 4.4 + vec2(_TimeSignX, _TimeSignY) * _TimePanner * 20.0) - 0.5;
  float isCube = 1.0 - step(0.2, distance(color.rgb, _CubeColor.rgb));
  float spot = (1.0 - smoothstep(0.2, 0.27, length(cell))) * isCube;
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb = mix(result.rgb, _PatternColor.rgb, 0.7 * spot);
  result.rgb = mix(result.rgb, _CenterOverlayColor.rgb, _CenterOverlayColor.a * isCube * (1.0 - smoothstep(0.1, 0.45, length(side))));
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);

# Cracks that run down from the top as more is broken. _CrackOffset: 0 to 1.
shader Creakhall Cracks
like Lit
_CrackOffset float 0
share float height
vertex:
  height = position.y;
fragment:
  if (height < mix(1.45, -0.05, _CrackOffset)) discard;
  result = vec4(color.rgb * _Color.rgb * _AmbientColor.rgb * 1.8, 1.0);

# A plant whose stem gets thicker. While it grows, rings run up it as far as _Top.
shader Creakhall Fruit Plant
like Room
_StemWidth float 0
_Top float 0
_GrowTime float 0
_Growing float 0
share float grows
vertex:
  float isStem = 1.0 - step(0.03, distance(color.rgb, vec3(0.353, 0.643, 0.412)));
  float ring = pow(0.5 + 0.5 * sin(7.0 * position.y - 12.0 * _GrowTime), 4.0) * _Growing;
  position += normal * isStem * (_StemWidth + 0.05 * ring);
  grows = isStem * ring;
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb += vec3(0.3, 0.28, 0.1) * grows * (1.0 - smoothstep(_Top - 0.3, _Top, worldPosition.y));
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);

# Pale at first, and greener with each level.
shader Creakhall Root
like Room
_Growth float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = _Color * color;
  float green = step(color.r + 0.03, color.g) * step(color.b, color.g);
  result.rgb = mix(result.rgb, mix(vec3(0.93, 0.95, 0.7), result.rgb, 0.4 + 0.6 * _Growth), green);
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);

# They shine on the side of the moon.
shader Creakhall Seeds
like Room
_MoonPosition vector 0 0 0 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 way = _MoonPosition.xyz - worldPosition;
  float near = clamp(1.2 - length(way) / 5.0, 0.0, 1.0) * clamp(0.4 + 0.6 * dot(n, normalize(way)), 0.0, 1.0);
  result = _Color * color;
  result.rgb = result.rgb * AllLight(n, worldPosition) + vec3(0.6, 0.65, 0.9) * near;

# Clay in the colour of what it wants to be, with a pattern of that: a pot's rim, a belt with dots, the edges of a cube.
shader Creakhall Selector
like Room
_Pot float 0
_Tea float 0
_Cube float 0
share vec3 rest
vertex:
  vec3 p8 = pow(abs(position), vec3(8.0));
  float square = length(position) / pow(p8.x + p8.y + p8.z + 0.0001, 0.125);
  position *= mix(1.0, 0.94 * square, _Cube);
  normal = normalize(mix(normal, normalize(sign(position) * pow(abs(position), vec3(5.0))), 0.85 * _Cube));
  rest = position;
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0), far = abs(rest) / 0.8;
  float isClay = step(0.9, color.g) * step(color.g, 0.98);
  vec3 clay = _Color.rgb;
  clay = mix(clay, clay * vec3(0.86, 0.7, 0.62), _Pot * smoothstep(0.3, 0.34, rest.y));
  clay = mix(clay, vec3(1.0, 0.82, 0.42), _Pot * smoothstep(0.66, 0.7, rest.y));
  clay = mix(clay, vec3(0.93, 0.56, 0.26), _Tea * (smoothstep(0.17, 0.2, rest.y) - smoothstep(0.4, 0.43, rest.y)));
  clay = mix(clay, vec3(1.0, 0.75, 0.3), _Tea * smoothstep(0.84, 0.88, rest.y));
  vec2 cell = vec2(atan(rest.x, rest.z) * 1.9, rest.y * 5.0);
  float dot = 1.0 - smoothstep(0.2, 0.26, length(fract(cell + vec2(0.5 * mod(floor(cell.y), 2.0), 0.0)) - 0.5));
  clay = mix(clay, vec3(0.8, 0.97, 0.94), _Tea * dot * step(0.45, rest.y) * step(rest.y, 0.8));
  float edge = far.x + far.y + far.z - max(far.x, max(far.y, far.z)) - min(far.x, min(far.y, far.z));
  clay = mix(clay, vec3(0.82, 0.88, 1.0), _Cube * smoothstep(0.72, 0.78, edge));
  result = vec4(mix(color.rgb, clay, isClay), _Color.a);
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);

shader Creakhall Selector Glass
like Creakhall Selector
queue transparent
blend alpha
write color depth
