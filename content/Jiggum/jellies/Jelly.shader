# Jellies: pictures of up to four kinds in one mesh. The colour has their numbers, the second coordinate how many are
# mixed and how much light falls there.

shader Jiggum Jelly
queue transparent
_MainTex texture white
_Color color 1 1 1 1
_RepeatTime float 0
_RepeatTime2 float 0
_RepeatTimePI float 0
blend alpha
cull off
write color
functions:
  vec4 Tile(float kind, vec2 at) {
    float number = floor(kind * 255.0 + 0.5);
    vec2 place = vec2(mod(number, 4.0), 3.0 - floor(number / 4.0));
    return textureLod(_MainTex, (place + clamp(at, 0.004, 0.996)) / 4.0, 0.0);
  }
  float Drop(vec2 at, vec2 middle, float size) {
    return smoothstep(size, size - 0.03, distance(at, middle));
  }
  vec3 Rainbow(float hue) {
    return clamp(abs(mod(hue * 6.0 + vec3(0.0, 4.0, 2.0), 6.0) - 3.0) - 1.0, 0.0, 1.0);
  }
  // Above 0 towards white, below 0 into the shade. The ground grows darker with its depth.
  vec3 Shaded(vec3 tone, float light, vec3 place) {
    tone = mix(tone, vec3(1.0), max(light, 0.0) * 0.75);
    tone *= 1.0 + min(light, 0.0) * 0.9;
    return tone * (1.0 - 0.3 * clamp((-place.y - 7.0) / 40.0, 0.0, 1.0));
  }
  // Light that fell in from above gathers inside the lower edge, and what lies behind shines through.
  vec4 Clear(vec4 tile, float light, vec3 place) {
    float rim = clamp(-light * 3.2, 0.0, 1.0);
    float glow = 4.0 * rim * (1.0 - rim);
    vec3 full = clamp(mix(vec3(dot(tile.rgb, vec3(0.3, 0.5, 0.2))), tile.rgb, 1.12), 0.0, 1.0);
    vec3 tone = mix(Shaded(full, max(light, 0.0), place), min(tile.rgb * 1.15 + 0.16, 1.0), 0.8 * glow);
    tone *= 1.0 - 0.26 * rim * rim;
    return vec4(tone, tile.a * mix(0.88, 0.97, clamp(abs(light) * 4.0, 0.0, 1.0)));
  }
fragment:
  vec4 tile = Tile(color.r, uv);
  result = vec4(Shaded(tile.rgb, uv2.y, worldPosition), tile.a) * _Color;

# Below the surface ground is earth with stones and roots, with grass on top where it lies open: the second part of the
# colour says how much covers it.
shader Jiggum Jelly Ground
like Jiggum Jelly
_EarthTex texture white
fragment:
  vec4 tile = Tile(color.r, uv);
  float covers = floor(color.g * 255.0 + 0.5);
  if (color.r > 0.001) {
    result = Clear(tile, uv2.y, worldPosition) * _Color;
  } else {
    vec2 at = worldPosition.xy;
    float wave = 0.06 * sin(at.x * 2.6) + 0.04 * sin(at.x * 6.1);
    float height = covers > 1.5 ? 0.0 : covers > 0.5 ? uv.y : 1.0;
    float grass = max(smoothstep(0.54, 0.57, height + wave), smoothstep(-0.46, -0.43, at.y + wave));
    vec3 earth = texture(_EarthTex, at / 8.0).rgb * (1.0 - 0.6 * clamp(-at.y / 36.0, 0.0, 1.0));
    result = vec4(Shaded(mix(earth, tile.rgb, grass), uv2.y, worldPosition), tile.a) * _Color;
  }

# Drops of the others swim in the first one.
shader Jiggum Jelly Mixture
like Jiggum Jelly
fragment:
  vec2 at = worldPosition.xy;
  vec2 sway = 0.02 * vec2(sin(_RepeatTimePI + at.x), cos(_RepeatTimePI + at.y)) +
              0.1 * vec2(sin(at.y * 2.7 + at.x), cos(at.x * 3.1 + at.y));
  vec3 size = 1.0 + 0.4 * sin(vec3(at.x * 1.9 + at.y, at.y * 2.3 - at.x, at.x + at.y * 1.3));
  vec4 tile = Tile(color.r, uv);
  vec4 second = Tile(color.g, uv), third = Tile(uv2.x > 0.2 ? color.b : color.g, uv);
  vec4 fourth = Tile(uv2.x > 0.5 ? color.a : color.g, uv);
  tile = mix(tile, second, 0.85 * Drop(uv, vec2(0.32, 0.66) + sway, 0.17 * size.x));
  tile = mix(tile, third, 0.85 * Drop(uv, vec2(0.68, 0.4) - sway, 0.16 * size.y));
  tile = mix(tile, fourth, 0.85 * Drop(uv, vec2(0.34, 0.26) + sway.yx, 0.1 * size.z));
  vec3 tone = Shaded(tile.rgb, uv2.y, worldPosition);
  if (color.r * 255.0 > 14.5) {  // the walls of rooms, with boards on the floor
    float board = smoothstep(0.02, 0.03, abs(fract(worldPosition.x * 0.5 + 0.25) - 0.5));
    tone = mix(tile.rgb, vec3(0.72, 0.47, 0.36) * (0.8 + 0.2 * board), smoothstep(0.04, 0.07, uv2.y));
  }
  result = vec4(tone, 1.0) * _Color;

shader Jiggum Jelly Glossy
like Jiggum Jelly
fragment:
  vec4 tile = Tile(color.r, uv);
  float glint = smoothstep(0.1, 0.0, abs(fract(worldPosition.x * 0.11 + worldPosition.y * 0.16 - _RepeatTime2) - 0.5) - 0.02);
  vec4 clear = Clear(tile, uv2.y, worldPosition);
  result = vec4(mix(clear.rgb, vec3(1.0), 0.2 * glint), clear.a) * _Color;

# Seen through; light dances in it. Below the surface it fills its cells up to the walls, above it is a round drop: each
# cell at the edge of a pool has both shapes, and the first part of the second coordinate says which it is.
shader Jiggum Jelly Water
like Jiggum Jelly
fragment:
  vec2 at = worldPosition.xy;
  float wave = sin(at.x * 2.2 + _RepeatTimePI) + sin(at.y * 3.1 + at.x - _RepeatTimePI);
  bool fills = uv2.x > 0.8, isRound = uv2.x > 0.3 && !fills;
  vec4 tile = Tile(color.r, uv);
  float light = fills ? 0.0 : uv2.y, seen = 1.0;
  if (fills && uv2.y > 0.001) {  // open above: a moving line
    float surface = 0.87 + 0.035 * sin(at.x * 2.0 + _RepeatTimePI) + 0.02 * sin(at.x * 5.0 - _RepeatTimePI);
    seen = smoothstep(surface + 0.02, surface, uv.y);
    light = 0.8 * smoothstep(surface - 0.12, surface - 0.08, uv.y);
  }
  if (fills && at.y > 0.0 || isRound && at.y <= 0.0) seen = 0.0;
  result = vec4(Shaded(tile.rgb, light + 0.08 * wave, worldPosition), seen * (0.78 + 0.15 * max(light, 0.0))) * _Color;

# All colours wander through it.
shader Jiggum Jelly Magic
like Jiggum Jelly
_Strength float 0.32
fragment:
  vec4 tile = Tile(color.r, uv);
  vec3 tone = mix(tile.rgb, Rainbow(worldPosition.x * 0.09 + worldPosition.y * 0.13 + _RepeatTime2), _Strength);
  result = vec4(Shaded(tone, uv2.y, worldPosition), tile.a) * _Color;

# Runs on, cell after cell.
shader Jiggum Jelly Belt
like Jiggum Jelly
_Way float 1
fragment:
  vec4 tile = Tile(color.r, vec2(fract(uv.x - _Way * _RepeatTime), uv.y));
  result = vec4(Shaded(tile.rgb, uv2.y, worldPosition), tile.a) * _Color;

shader Jiggum Jelly Pulse
like Jiggum Jelly
fragment:
  float size = 1.0 + 0.14 * sin(_RepeatTimePI);
  vec4 tile = Tile(color.r, (uv - 0.5) * size + 0.5);
  result = vec4(Shaded(tile.rgb, uv2.y, worldPosition), tile.a) * _Color;

# A dance floor: each cell has a light of its own, another one on each beat.
shader Jiggum Jelly Dance
like Jiggum Jelly Magic
fragment:
  vec2 cell = floor(worldPosition.xy - uv + 0.5);
  float beat = floor(_RepeatTime * 2.0);
  vec4 tile = Tile(color.r, uv);
  vec3 tone = mix(tile.rgb, Rainbow(fract(cell.x * 0.37 + cell.y * 0.61 + beat * 0.5)), 0.55);
  result = vec4(Shaded(tone, uv2.y, worldPosition), tile.a) * _Color;
