# Water in a tank: what is at the top (v = 1) moves with the waves. _Waves: how high they are, the middle about which they
# tilt, and how deep the water is.

shader Greenvat Water
like Flat
_Waves vector 0 0 1 0
vertex:
  float sways = sin(position.x * 1.7 + Time.x * 5.0) * 0.6 + sin(position.x * 0.9 - Time.x * 3.7) * 0.7;
  float tilts = (position.x - _Waves.y) * 0.05 * sin(Time.x * 3.1);
  position.y += uv.y * _Waves.x * (sways + tilts) / max(_Waves.z, 0.01);
fragment:
  vec3 deep = vec3(0.14, 0.55, 0.85), clear = vec3(0.36, 0.8, 0.95), bright = vec3(0.86, 0.99, 1.0);
  vec3 pane = mix(deep, clear, uv.y);
  result = vec4(mix(pane, bright, uv2.x), mix(mix(0.66, 0.46, uv.y), 0.66, uv2.x)) * _Color;
