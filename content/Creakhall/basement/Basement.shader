# What is seen in the basement, in the light of the room.

# The monster lies in the dark until it wakes.
shader Creakhall Music Skin
like Room
_Progress float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  vec3 lit = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);
  result.rgb = mix(lit, lit * vec3(0.5, 0.5, 0.82), _Progress);

# Rocks swell and change their colour with the song.
shader Creakhall Cave
like Room
_HueOffset float 0
_Value float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  float turn = 6.2832 * _HueOffset;
  vec3 grey = vec3(0.57735);
  vec3 hue = result.rgb * cos(turn) + cross(grey, result.rgb) * sin(turn) + grey * dot(grey, result.rgb) * (1.0 - cos(turn));
  result.rgb = Hazy(max(hue, vec3(0.0)) * AllLight(n, worldPosition), worldPosition) * (0.62 + 0.55 * _Value);

# Stars of two kinds, of which one is bright while the other is not. They rush outwards as the brain spins.
shader Creakhall Cave Stars
like Room
queue transparent
blend alpha
write color
_BeatProgression float 0
_Size float 0.1
vertex:
  position.xy *= 0.96 + 0.4 * _Size;
fragment:
  float kind = step(0.5, fract(floor(worldPosition.x * 0.7) * 0.37 + floor(worldPosition.y * 0.7) * 0.61));
  float pulse = mix(-_BeatProgression, 1.0 + _BeatProgression, kind);
  result = vec4(_Color.rgb * mix(color.rgb, vec3(1.0), 0.4) * 1.1, 0.12 + 0.88 * clamp(pulse, 0.0, 1.0));

# Creatures that hear music: they nod, bob and swell with it, and grow when they come.
shader Creakhall Cave Creature
like Room
_BeatProgression float 0
_Alpha float 1
_Headbob float 0
_Inflate float 0
_Noding float 0
vertex:
  float beat = sin(6.2832 * _BeatProgression), up = clamp(position.y, 0.0, 1.6);
  position += normal * _Inflate * (0.5 + 0.5 * cos(12.566 * _BeatProgression));
  position.y += _Headbob * up * abs(beat);
  position.x += _Noding * up * beat;
  position *= smoothstep(0.0, 0.85, _Alpha);
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);

# Shadows have the cave's colour.
shader Creakhall Cave Shadow
like Room Glass
_HueOffset float 0
_Value float 0
fragment:
  vec3 hue = 0.5 + 0.5 * cos(6.2832 * (vec3(0.0, 0.33, 0.67) + 0.62 + _HueOffset));
  result = vec4(mix(vec3(0.05, 0.06, 0.18), hue, 0.25 * _Value), color.a);
