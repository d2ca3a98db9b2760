# Each colour becomes the next one of the rainbow; what is dark stays as it is.
shader Creakhall Rainbow
like Room
_BeatProgression float 0
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  float turn = 1.6 * _BeatProgression;
  vec3 grey = vec3(0.57735);
  vec3 hue = color.rgb * cos(turn) + cross(grey, color.rgb) * sin(turn) + grey * dot(grey, color.rgb) * (1.0 - cos(turn));
  float bright = step(0.5, max(color.r, max(color.g, color.b)));
  result = vec4(Hazy(mix(color.rgb, max(hue, vec3(0.0)), bright) * AllLight(n, worldPosition), worldPosition), 1.0);
