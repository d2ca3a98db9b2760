# What is seen where the ground is hollow: earth in the shade, darker with its depth. It keeps its place.
shader Jiggum Earth Wall
queue transparent
_EarthTex texture white
blend alpha
cull off
write color
fragment:
  vec2 at = worldPosition.xy;
  float edge = -0.32 + 0.05 * sin(at.x * 2.3) + 0.03 * sin(at.x * 5.9);
  float depth = clamp(-at.y / 45.0, 0.0, 1.0);
  vec3 tone = texture(_EarthTex, at / 9.0 + vec2(0.37, 0.21)).rgb;
  tone = mix(vec3(0.42, 0.27, 0.34), tone * vec3(0.72, 0.6, 0.72), 0.55) * (1.0 - 0.62 * depth);
  tone = mix(tone, vec3(0.33, 0.52, 0.3), smoothstep(edge - 0.14, edge - 0.1, at.y));
  result = vec4(tone, smoothstep(edge, edge - 0.02, at.y));
