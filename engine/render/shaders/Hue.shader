# A picture with its hue, saturation and brightness changed.

shader Hue
like Flat
_HueOffset float 0
_Saturation float 1
_Value float 1
functions:
  vec3 ToHsv(vec3 c) {
    vec4 p = c.g < c.b ? vec4(c.bg, -1.0, 2.0 / 3.0) : vec4(c.gb, 0.0, -1.0 / 3.0);
    vec4 q = c.r < p.x ? vec4(p.xyw, c.r) : vec4(c.r, p.yzx);
    float range = q.x - min(q.w, q.y);
    return vec3(abs(q.z + (q.w - q.y) / (6.0 * range + 1e-6)), range / (q.x + 1e-6), q.x);
  }
  vec3 FromHsv(vec3 c) {
    vec3 p = abs(fract(c.xxx + vec3(1.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0);
    return c.z * mix(vec3(1.0), clamp(p - 1.0, 0.0, 1.0), c.y);
  }
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  vec3 hsv = ToHsv(result.rgb);
  result.rgb = FromHsv(vec3(hsv.x + _HueOffset, clamp(hsv.y * _Saturation, 0.0, 1.0), hsv.z * _Value));
  result.a *= _Alpha;
