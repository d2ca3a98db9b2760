# Food as it was cooked: fried, boiled, baked, deep-fried, 0..1 each. It browns in spots, from here and there.

shader Simmerly Food
like Flat
_Cooking vector 0 0 0 0
functions:
  float spot(vec2 at) { return fract(sin(dot(at, vec2(127.1, 311.7))) * 43758.5453); }
  float grain(vec2 at) {
    vec2 cell = floor(at), f = fract(at);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(spot(cell), spot(cell + vec2(1.0, 0.0)), f.x),
               mix(spot(cell + vec2(0.0, 1.0)), spot(cell + vec2(1.0, 1.0)), f.x), f.y);
  }
  float done(float amount, float grain) {
    return smoothstep(grain - 0.25, grain + 0.25, amount * 1.45 - 0.2) * min(1.0, amount * 9.0);
  }
fragment:
  result = texture(_MainTex, uv) * _Color * color;
  float rough = grain(uv2 * 4.5) * 0.65 + grain(uv2 * 14.0) * 0.35;
  vec3 food = result.rgb, soft = mix(vec3(dot(food, vec3(0.3, 0.59, 0.11))), food, 0.75) * 0.9 + vec3(0.07, 0.07, 0.05);
  food = mix(food, soft, _Cooking.y * 0.85);
  float light = dot(food, vec3(0.3, 0.59, 0.11));
  vec3 fried = mix(food * vec3(0.95, 0.72, 0.45), vec3(0.98, 0.63, 0.3) * (0.36 + 0.85 * light), 0.6);
  food = mix(food, fried, done(_Cooking.x, rough));
  food *= 1.0 - 0.2 * done(_Cooking.x - 0.3, 1.1 - grain(uv2 * 7.0 + 3.0));
  food = mix(food, food * vec3(0.92, 0.7, 0.45) + vec3(0.09, 0.045, 0.0), done(_Cooking.z, rough));
  vec3 batter = mix(vec3(0.86, 0.5, 0.13), vec3(1.0, 0.82, 0.42), smoothstep(0.25, 0.75, rough));
  food = mix(food, batter * _Color.rgb, done(_Cooking.w, rough) * 0.88);
  result.rgb = food;
