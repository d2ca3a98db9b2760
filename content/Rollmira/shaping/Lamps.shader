# Lamps in a row: bright ones run along it, or it fills from one end to the other.
shader Rollmira Lamps
like Room
_SecondColor color 0.2 0.15 0.3 1
_UVTime float 0
_UVTimeAsScrollFactor float 1
share float along
vertex:
  along = position.x * 0.7 + 0.5;
fragment:
  float runs = 0.5 + 0.5 * cos(6.2832 * (along * 2.0 - _UVTime)), filled = smoothstep(0.0, 0.1, _UVTime - along);
  vec3 glow = mix(_SecondColor.rgb, _Color.rgb, mix(filled, runs, _UVTimeAsScrollFactor));
  float edge = max(dot(normalize(worldNormal), normalize(Eye - worldPosition)), 0.0);
  result = vec4(glow * (0.75 + 0.35 * edge), 1.0);
