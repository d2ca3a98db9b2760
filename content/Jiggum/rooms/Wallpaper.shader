# The walls of rooms: soft stripes with a dot in every second one, a cell wide each.
shader Jiggum Wallpaper
queue transparent
blend none
cull off
write color
fragment:
  vec2 at = worldPosition.xy;
  float stripe = smoothstep(0.23, 0.25, abs(fract(at.x) - 0.5));
  vec2 dot = fract(at + vec2(0.0, 0.5 * mod(floor(at.x), 2.0))) - 0.5;
  vec3 tone = mix(vec3(0.62, 0.47, 0.66), vec3(0.68, 0.53, 0.7), stripe);
  tone = mix(tone, vec3(0.8, 0.66, 0.74), smoothstep(0.075, 0.05, length(dot)));
  result = vec4(tone, 1.0);
