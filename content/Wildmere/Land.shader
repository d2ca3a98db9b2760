# The land and what lives on it. Lights are values for all shaders; directions point to the light. Directions and
# colours of what fills the picture are worked out at its corners.

shader Wildmere Lit
queue solid
_MainTex texture white
_Color color 1 1 1 1
_AmbientColor color 0.61 0.61 0.71 0.9
_AmbientPosition vector 0 1 0 1
_KeyColor color 0.48 0.45 0.38 1
_KeyDirection vector -0.45 0.8 -0.35 1
_FillColor color 0.16 0.16 0.22 1
_FillDirection vector 0.7 0.2 0.5 1
_Incandescent float 0
_StoneLevel float 5
functions:
  float Light(vec3 n, vec3 towards) {
    // Reaches softly round to the far side.
    return clamp((dot(n, normalize(towards)) + 0.5) / 1.5, 0.0, 1.0);
  }
  vec3 AllLights(vec3 n) {
    vec3 ambient = _AmbientColor.rgb * mix(_AmbientColor.a, 1.0, 0.5 + 0.5 * dot(n, normalize(_AmbientPosition.xyz)));
    return ambient + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  }
  // What the ground is made of.
  float Field(vec3 p) {
    return sin(p.x * 0.35 + 1.3 * sin(p.z * 0.23)) * sin(p.z * 0.31 + sin(p.x * 0.17));
  }
  // Lush where it is wet, with patches of hay, and darker further up.
  vec3 Meadow(vec3 p, float field, vec3 blades) {
    vec3 c = mix(vec3(0.58, 0.78, 0.32), vec3(0.66, 0.83, 0.38), smoothstep(0.28, 0.33, field));
    c = mix(c, vec3(0.70, 0.81, 0.36), smoothstep(0.5, 0.55, -field));
    c = mix(vec3(0.50, 0.77, 0.36), c, smoothstep(1.25, 1.4, p.y - 0.3 * field));
    return blades * mix(c, vec3(0.46, 0.68, 0.32), smoothstep(3.2, 3.4, p.y + 0.2 * field));
  }
  vec3 Rock(vec3 p, float field, vec3 below, float upward) {
    vec3 rock = mix(vec3(0.73, 0.54, 0.41), vec3(0.79, 0.60, 0.45), step(0.5, fract(p.y * 0.42 + 0.05 * field)));
    float edge = 0.02 * sin(p.x * 1.7 + sin(p.z * 1.3)) * sin(p.z * 1.9 + 1.3 * sin(p.x * 1.1));
    return mix(rock, below, smoothstep(0.655, 0.67, upward + edge));
  }
  float Above(float level, vec3 p, float field) {
    return smoothstep(level - 0.05, level + 0.05, p.y + 0.2 * field);
  }
  // Sand ends a little below its level: the ground beside has none if all of it lies higher.
  float AboveSand(float level, vec3 p, float field) { return Above(level - 0.26, p, field); }
  // Slabs of stone, with ragged edges, up to where the snow lies.
  float Slab(vec3 p) {
    return sin(p.x * 1.1 + 1.7 * sin(p.z * 0.9)) * sin(p.z * 1.3 + 1.4 * sin(p.x * 0.8));
  }
  vec3 Stone(vec3 p, float field, vec3 below) {
    if (p.y < _StoneLevel - 0.6) return below;
    float slab = Slab(p);
    vec3 stone = mix(vec3(0.66, 0.63, 0.66), vec3(0.75, 0.72, 0.74), smoothstep(0.25, 0.31, slab));
    stone = mix(stone, vec3(0.57, 0.54, 0.59), smoothstep(0.35, 0.41, -slab));
    return mix(below, stone, Above(_StoneLevel + 0.3 * slab, p, field));
  }
  // None below its level: what lies beside may have no snow at all.
  vec3 Snow(vec3 p, float field, float level, float upward, vec3 below, vec3 snow) {
    float slab = Slab(p);
    snow *= mix(vec3(0.86, 0.89, 0.95), vec3(0.78, 0.83, 0.92), smoothstep(0.1, 0.16, slab));
    return mix(below, snow, Above(level + 0.6 + 0.4 * slab, p, field) * smoothstep(0.49, 0.51, upward));
  }
fragment:
  vec3 light = mix(AllLights(normalize(worldNormal)), vec3(1.15), _Incandescent * 0.5);
  result = vec4(texture(_MainTex, uv).rgb * color.rgb * _Color.rgb * light, 1.0);

# It beats its tail, which lies along y.
shader Wildmere Fish
like Wildmere Lit
_SwimingTime float 0
vertex:
  position.z += 0.16 * (0.35 + position.y) * sin(8.0 * _SwimingTime + 5.0 * position.y);

# Trees and undergrowth. uv2.y is how high above its foot a point is: there the wind moves it.
shader Wildmere Plant
like Wildmere Lit
vertex:
  color.rgb *= AllLights(normalize(mat3(Object) * normal));
  vec3 at = (Object * vec4(position, 1.0)).xyz;
  position.x += uv2.y * uv2.y * 0.006 * sin(Time.x * 1.5 + at.x * 0.3 + at.z * 0.2);
fragment:
  result = vec4(texture(_MainTex, uv).rgb * color.rgb, 1.0);

# Right beside the camera it goes into the ground: nothing small may fill the picture.
shader Wildmere Undergrowth
like Wildmere Plant
vertex:
  color.rgb *= AllLights(normalize(mat3(Object) * normal));
  vec3 at = (Object * vec4(position, 1.0)).xyz;
  position.x += uv2.y * uv2.y * 0.006 * sin(Time.x * 1.5 + at.x * 0.3 + at.z * 0.2);
  position.y -= 1.6 * uv2.y * (1.0 - smoothstep(1.5, 2.1, distance(at.xz, Eye.xz)));

# A tree that the camera begins to see through.
shader Wildmere Fading Plant
like Wildmere Plant
_Fade float 1
fragment:
  if (smoothstep(0.3, 1.0, _Fade) <= fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840)))) discard;
  result = vec4(texture(_MainTex, uv).rgb * color.rgb, 1.0);

# Meadows, darker further up, and rock where it is steep. It comes before all that stands on it, so that shadows lie on
# nothing else.
shader Wildmere Ground
like Wildmere Lit
queue 1990
_SandTex texture white
_SnowTex texture white
_EdgeLevel float 0.5
_EdgeLevel2 float 0.5
share float upward
vertex:
  vec3 n = normalize(mat3(Object) * normal);
  upward = n.y;
  color.rgb = AllLights(n);
fragment:
  vec3 p = worldPosition;
  float field = Field(p);
  vec3 c = Stone(p, field, Meadow(p, field, texture(_MainTex, uv).rgb));
  result = vec4(Rock(p, field, c, upward) * color.rgb, 1.0);

shader Wildmere Ground Sand
like Wildmere Ground
fragment:
  vec3 p = worldPosition;
  float field = Field(p);
  vec3 c = mix(texture(_SandTex, uv).rgb, Meadow(p, field, texture(_MainTex, uv).rgb), AboveSand(_EdgeLevel, p, field));
  result = vec4(Rock(p, field, Stone(p, field, c), upward) * color.rgb, 1.0);

shader Wildmere Ground Snow
like Wildmere Ground
fragment:
  vec3 p = worldPosition;
  float field = Field(p);
  vec3 c = Rock(p, field, Stone(p, field, Meadow(p, field, texture(_MainTex, uv).rgb)), upward);
  result = vec4(Snow(p, field, _EdgeLevel, upward, c, texture(_SnowTex, uv).rgb) * color.rgb, 1.0);

# Snow above the first level, sand below the second one.
shader Wildmere Ground Snow Sand
like Wildmere Ground
fragment:
  vec3 p = worldPosition;
  float field = Field(p);
  vec3 c = mix(texture(_SandTex, uv).rgb, Meadow(p, field, texture(_MainTex, uv).rgb), AboveSand(_EdgeLevel2, p, field));
  c = Rock(p, field, Stone(p, field, c), upward);
  result = vec4(Snow(p, field, _EdgeLevel, upward, c, texture(_SnowTex, uv).rgb) * color.rgb, 1.0);

# The walls where the map ends.
shader Wildmere Border
like Wildmere Plant
vertex:
  color.rgb = AllLights(normalize(mat3(Object) * normal));

# Clear at the shore, where it has a white line that washes to and fro, and deep blue further out. It is made of
# sheets: uv.x is how deep the ground lies below the surface, uv.y how deep the sheet does.
shader Wildmere Water
like Wildmere Lit
queue transparent
blend alpha
write color
vertex:
  color.rgb = _AmbientColor.rgb + 0.8 * _KeyColor.rgb;
fragment:
  vec3 p = worldPosition;
  float wave = 0.5 * sin(p.x * 0.9 + 0.5 * p.z + Time.x * 1.2) + 0.5 * sin(p.z * 1.1 - 0.4 * p.x - Time.x * 0.9);
  if (uv.y > 0.01) {
    result = vec4(vec3(0.18, 0.52, 0.80) * color.rgb, 0.22 * smoothstep(0.0, 0.4, uv.x - uv.y));
    return;
  }
  float depth = uv.x + 0.07 * wave, foam = smoothstep(0.20, 0.15, depth);
  vec3 c = mix(vec3(0.44, 0.84, 0.86), vec3(0.18, 0.52, 0.80), smoothstep(0.2, 3.2, depth));
  c = mix(c, vec3(1.0), max(foam, 0.3 * smoothstep(0.80, 0.86, wave)));
  float cover = max(foam * 0.9, mix(0.45, 0.88, smoothstep(0.0, 2.5, depth)));
  result = vec4(c * color.rgb, cover * smoothstep(0.07, 0.10, depth));

# Where the water is cut off with the map.
shader Wildmere Water Border
like Wildmere Water
fragment:
  result = vec4(mix(vec3(0.18, 0.52, 0.80), vec3(0.40, 0.78, 0.90), smoothstep(-5.0, 0.0, worldPosition.y)) * color.rgb, 0.8);

# Under trees and animals, also where the ground isn't flat.
shader Wildmere Shadow
like Blob Shadow
queue 1995
_ShadowStrength float 1
vertex:
  push = 0.3;
fragment:
  result = _Color;
  result.a *= _ShadowStrength * (1.0 - smoothstep(0.4, 1.0, length(uv * 2.0 - 1.0)));

# An animal in its coat. What has no alpha, such as its eyes, stays as it is.
shader Wildmere Animal
like Wildmere Lit
_Coat color 1 1 1 0
_Fade float 1
fragment:
  if (_Fade <= fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840))) * 0.999) discard;
  vec3 light = mix(AllLights(normalize(worldNormal)), vec3(1.15), _Incandescent * 0.5);
  result = vec4(mix(color.rgb, _Coat.rgb, _Coat.a * color.a) * _Color.rgb * light, 1.0);

# A picture of all directions, which turns into the next one. It has only those heights that are seen: of 1024 rows
# the 576 that begin 64 above the foot.
shader Wildmere Sky
queue background
_MainTex texture white
_SecTex texture white
_Progress float 0
share vec3 way
cull off
write color
vertex:
  way = position;
fragment:
  vec3 d = normalize(way);
  float row = 448.0 + 1024.0 * asin(clamp(d.y, -1.0, 1.0)) / 3.1415927;
  vec2 at = vec2(atan(d.x, d.z) / 6.2831853 + 0.5, clamp(row, 0.5, 575.5) / 576.0);
  result = vec4(mix(textureLod(_MainTex, at, 0.0).rgb, textureLod(_SecTex, at, 0.0).rgb, _Progress), 1.0);

# It sets into the haze.
shader Wildmere Moon
queue 1001
_YLimit float -1000
blend alpha
write color
fragment:
  result = vec4(color.rgb, smoothstep(_YLimit, _YLimit + 12.0, worldPosition.y));

# What an animal thinks of: the picture lies where the shape has no alpha, one unit wide.
shader Wildmere Thought
queue transparent
_MainTex texture white
share vec2 place
blend alpha
write color
vertex:
  place = vec2(0.5 - position.x, position.y + 0.5);
fragment:
  result = color.a > 0.5 ? vec4(color.rgb, 1.0) : texture(_MainTex, place);

# Covers the screen: half a level is nothing yet.
shader Wildmere Cover
like Flat
depth always
fragment:
  result = vec4(0.92, 0.97, 0.99, clamp(_Color.a * 2.0 - 1.0, 0.0, 1.0));

# A photo, softer the further it is from its focus.
shader Wildmere Photo
like Flat
_Focus vector 0.5 0.5 0 0
blend none
fragment:
  float blur = 0.006 * smoothstep(0.3, 0.75, distance(uv, _Focus.xy));
  vec3 sum = texture(_MainTex, uv).rgb;
  for (int i = 0; i < 8; i++) {
    float a = float(i) * 0.7853982;
    sum += texture(_MainTex, uv + blur * (i % 2 == 0 ? 1.0 : 0.6) * vec2(cos(a), sin(a))).rgb;
  }
  result = vec4(sum / 9.0, 1.0);

# What drifts in the air. It is gone before it fills the picture.
shader Wildmere Drifting
like Flat
fragment:
  result = texture(_MainTex, uv) * color;
  result.a *= smoothstep(2.0, 4.5, 1.0 / gl_FragCoord.w);

# A strip below the tools.
shader Wildmere Strip
like Flat
_TintColor color 1 1 1 1
fragment:
  result = texture(_MainTex, uv) * _TintColor * color;
