# Clear glass: light gathers where it bends away from the viewer.
shader Greenvat Bottle
like Room Glass
fragment:
  float rim = 1.0 - abs(normalize(worldNormal).z);
  result = vec4(0.93, 0.99, 1.0, 0.03 + 0.62 * pow(rim, 5.0)) * _Color;
