# Solids in the colours of a mix: what is red takes the first one, green the second and blue the third. The fourth draws
# a pattern on the first.

shader Creakhall Laboratory Skin
like Lit
_ColorSet1 color 0.3 0.8 0.9 1
_ColorSet2 color 0.9 1 1 1
_ColorSet3 color 1 0.8 0.3 1
_ColorSet4 color 0.2 0.5 0.7 1
_Pattern float 2
_PatternOpacity float 1
_pannerSpeed float 1
_PanTime float 0
functions:
  float Light(vec3 n, vec3 direction) {
    return clamp((dot(n, -normalize(direction)) + _Softness) / (1.0 + _Softness), 0.0, 1.0);
  }
  float Above(float value, float edge) {
    return smoothstep(edge - 0.03, edge + 0.03, value);
  }
  float Drawn(vec2 p) {
    if (_Pattern < 2.5) return 0.0;
    if (_Pattern < 3.5) return Above(abs(fract(p.y) - 0.5), 0.25);
    if (_Pattern < 4.5) return 1.0 - Above(length(fract(p + vec2(0.5 * floor(mod(p.y, 2.0)), 0.0)) - 0.5), 0.28);
    if (_Pattern < 5.5) return Above(sin(p.x * 3.1416) * sin(p.y * 3.1416), 0.0);
    return Above(abs(fract(p.y + abs(fract(p.x) - 0.5)) - 0.5), 0.25);
  }
vertex:
  uv = position.xy * 2.6 + vec2(0.0, 2.0 * _PanTime);
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  vec3 skin = mix(_ColorSet1.rgb, _ColorSet4.rgb, Drawn(uv) * _PatternOpacity);
  result = vec4((skin * color.r + _ColorSet2.rgb * color.g + _ColorSet3.rgb * color.b) * light, 1.0);

# A soft body whose coat is pure red, green and blue. All else, such as eyes, has its own colour. The coat can be cut in
# facets, shine, and glow at its edge: the eye looks along z.
shader Creakhall Laboratory Body
like Creakhall Laboratory Skin
_Facets float 0
_Gloss float 0
_RimColor color 0 0 0 1
vertex:
  uv = position.xy * 4.2 + vec2(0.0, 2.0 * _PanTime);
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  vec3 skin = mix(_ColorSet1.rgb, _ColorSet4.rgb, Drawn(uv) * _PatternOpacity);
  vec3 coat = skin * color.r + _ColorSet2.rgb * color.g + _ColorSet3.rgb * color.b;
  float sum = color.r + color.g + color.b;
  bool isCoat = abs(sum - 1.0) < 0.04 && max(color.r, max(color.g, color.b)) > 0.47;
  if (isCoat && _Facets > 0.0) n = normalize(round(n * _Facets) + 0.001);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = vec4((isCoat ? coat : color.rgb) * light, 1.0);
  if (isCoat) {
    vec3 middle = normalize(vec3(0.0, 0.0, -1.0) - normalize(_KeyDirection.xyz));
    result.rgb += _Gloss * smoothstep(0.93, 0.97, dot(n, middle));
    result.rgb += _RimColor.rgb * pow(1.0 - clamp(-n.z, 0.0, 1.0), 2.5);
  }

# A balloon is two bodies, its skin and the liquid in it. Both are drawn out towards what holds them. That place is in
# their own space.

shader Creakhall Balloon Liquid
like Creakhall Laboratory Skin
_DeformPosition vector 0 0 0 0
_DeformAmount float 0
vertex:
  uv = position.xy * 2.6 + vec2(0.0, 2.0 * _PanTime);
  float far = length(_DeformPosition.xyz);
  vec3 way = far > 0.001 ? _DeformPosition.xyz / far : vec3(0.0, 1.0, 0.0);
  float along = dot(position, way), reach = clamp(0.5 + 0.8 * along, 0.0, 1.0);
  reach *= reach;
  position += way * (_DeformAmount * reach) - (position - way * along) * (min(_DeformAmount, 1.0) * 0.45 * reach);

shader Creakhall Balloon Skin
like Creakhall Balloon Liquid
queue transparent
blend alpha
write color
fragment:
  float rim = pow(1.0 - abs(normalize(worldNormal).z), 2.0) * step(color.a, 0.6);
  result = vec4(mix(color.rgb, vec3(1.0), 0.5 * rim), mix(color.a, 0.75, rim));
