# The land and what grows on it fill the picture, so their light is worked out at their corners.

shader Wildmere Plant
like Lit
vertex:
  vec3 n = normalize(mat3(Object) * normal);
  color.rgb *= _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  // The higher above its foot, the more it sways.
  position.x += uv.x * uv.x * 0.006 * sin(Time.x * 1.5 + position.x * 0.3 + position.z * 0.2);
fragment:
  result = vec4(color.rgb, 1.0);

# The same near the camera: what stands between it and what it looks at dissolves.
shader Wildmere Near Plant
like Wildmere Plant
_ClearTo vector 0 0 0 0
share float clear
vertex:
  vec3 n = normalize(mat3(Object) * normal);
  color.rgb *= _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  position.x += uv.x * uv.x * 0.006 * sin(Time.x * 1.5 + position.x * 0.3 + position.z * 0.2);
  vec3 at = (Object * vec4(position, 1.0)).xyz, way = _ClearTo.xyz - Eye;
  float along = clamp(dot(at - Eye, way) / max(dot(way, way), 0.01), 0.0, 0.8);
  clear = (distance(at, Eye + way * along) - 1.4) * 0.8;
fragment:
  if (clear < fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840)))) discard;
  result = vec4(color.rgb, 1.0);

# Sand, meadows, rock where it is steep, and snow.
shader Wildmere Ground
like Lit
_SandLevel float 0.5
_SnowLevel float 7
share float upward
vertex:
  vec3 n = normalize(mat3(Object) * normal);
  upward = n.y;
  color.rgb = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
fragment:
  vec3 p = worldPosition;
  float field = sin(p.x * 0.35 + 1.3 * sin(p.z * 0.23)) * sin(p.z * 0.31 + sin(p.x * 0.17));
  float height = p.y + 0.2 * field;
  vec3 c = mix(vec3(0.56, 0.76, 0.30), vec3(0.64, 0.81, 0.36), smoothstep(0.28, 0.33, field));
  c = mix(c, vec3(0.44, 0.66, 0.30), smoothstep(3.2, 3.4, height));
  c = mix(vec3(0.96, 0.86, 0.63), c, smoothstep(_SandLevel - 0.05, _SandLevel + 0.05, height));
  c = mix(c, vec3(0.66, 0.62, 0.66), smoothstep(_SnowLevel - 2.1, _SnowLevel - 1.9, height));
  vec3 rock = mix(vec3(0.70, 0.50, 0.38), vec3(0.79, 0.60, 0.45), step(0.5, fract(p.y * 0.42 + 0.05 * field)));
  c = mix(rock, c, smoothstep(0.62, 0.70, upward));
  c = mix(c, vec3(0.97, 0.98, 1.0), smoothstep(_SnowLevel - 0.05, _SnowLevel + 0.05, height) * smoothstep(0.45, 0.55, upward));
  result = vec4(c * color.rgb, 1.0);

# Clear at the shore, where it has a white line, and deep blue further out. The first texture coordinate is its depth.
shader Wildmere Water
like Lit Transparent
vertex:
  color.rgb = _AmbientColor.rgb + 0.8 * _KeyColor.rgb;
fragment:
  vec3 p = worldPosition;
  float wave = 0.5 * sin(p.x * 0.9 + 0.5 * p.z + Time.x * 1.2) + 0.5 * sin(p.z * 1.1 - 0.4 * p.x - Time.x * 0.9);
  float depth = uv.x + 0.07 * wave, foam = smoothstep(0.30, 0.24, depth);
  vec3 c = mix(vec3(0.44, 0.84, 0.86), vec3(0.18, 0.52, 0.80), smoothstep(0.2, 3.2, depth));
  c = mix(c, vec3(1.0), max(foam, 0.3 * smoothstep(0.80, 0.86, wave)));
  result = vec4(c * color.rgb, max(foam * 0.9, mix(0.55, 0.92, smoothstep(0.0, 2.5, depth))));

# Under trees and animals, also where the ground isn't flat.
shader Wildmere Shadow
like Blob Shadow
vertex:
  push = 0.3;

# An animal in its coat. What has no alpha, such as its eyes, stays as it is.
shader Wildmere Animal
like Lit
_Coat color 1 1 1 0
_Fade float 1
fragment:
  if (_Fade <= fract(dot(floor(gl_FragCoord.xy), vec2(0.754877, 0.569840))) * 0.999) discard;
  vec3 n = normalize(worldNormal);
  vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
  result = vec4(mix(color.rgb, _Coat.rgb, _Coat.a * color.a) * _Color.rgb * light, 1.0);

shader Wildmere Sky
queue background
_SkyTop color 0.36 0.70 0.95 1
_SkyBottom color 0.86 0.95 0.98 1
_Stars float 0
_Moon vector 0 0.2 1 0
cull off
write color
fragment:
  vec3 way = normalize(worldPosition - Eye);
  result = mix(_SkyBottom, _SkyTop, smoothstep(-0.35, 0.5, way.y));
  vec3 cell = way * 45.0;
  float star = step(0.955, fract(sin(dot(floor(cell), vec3(12.9, 78.2, 37.7))) * 43758.5)) * smoothstep(0.32, 0.2, distance(fract(cell), vec3(0.5)));
  result.rgb += _Stars * star * smoothstep(-0.1, 0.2, way.y);
  // The moon comes out with the stars.
  vec3 moon = normalize(_Moon.xyz), dark = normalize(moon + vec3(0.0, 0.03, 0.0) + 0.05 * cross(moon, vec3(0.0, 1.0, 0.0)));
  float crescent = smoothstep(0.085, 0.080, distance(way, moon)) * smoothstep(0.066, 0.071, distance(way, dark));
  result.rgb = mix(result.rgb, vec3(1.0, 0.96, 0.80), _Stars * crescent);
