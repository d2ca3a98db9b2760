# A room with lamps: the soft light of Lit, up to four lamps (place and reach, colour), and haze in the distance. A room
# sets these for all its things. What shines by itself takes the colour of the hour: _Sky where it is solid, _Dim where it
# is see-through.

shader Room
like Lit
keywords LAMPS HAZE
_Lamp0 vector 0 0 0 1
_Lamp1 vector 0 0 0 1
_Lamp2 vector 0 0 0 1
_Lamp3 vector 0 0 0 1
_Glow0 color 0 0 0 1
_Glow1 color 0 0 0 1
_Glow2 color 0 0 0 1
_Glow3 color 0 0 0 1
_Haze color 0 0 0 0
_HazeDepth vector 0 1 0 0
_Sky color 1 1 1 1
_Dim color 1 1 1 1
functions:
  float Light(vec3 n, vec3 direction) {
    return clamp((dot(n, -normalize(direction)) + _Softness) / (1.0 + _Softness), 0.0, 1.0);
  }
  vec3 Lamp(vec4 lamp, vec3 glow, vec3 n, vec3 place) {
    vec3 way = lamp.xyz - place;
    float far = length(way), near = clamp(1.0 - far / lamp.w, 0.0, 1.0);
    return glow * near * near * (0.3 + 0.7 * clamp((dot(n, way / far) + 0.6) / 1.6, 0.0, 1.0));
  }
  vec3 AllLight(vec3 n, vec3 place) {
    vec3 light = _AmbientColor.rgb + _KeyColor.rgb * Light(n, _KeyDirection.xyz) + _FillColor.rgb * Light(n, _FillDirection.xyz);
    #ifdef LAMPS
    light += Lamp(_Lamp0, _Glow0.rgb, n, place) + Lamp(_Lamp1, _Glow1.rgb, n, place);
    light += Lamp(_Lamp2, _Glow2.rgb, n, place) + Lamp(_Lamp3, _Glow3.rgb, n, place);
    #endif
    return light;
  }
  vec3 Hazy(vec3 seen, vec3 place) {
    #ifdef HAZE
    seen = mix(seen, _Haze.rgb, _Haze.a * clamp((place.z - _HazeDepth.x) / (_HazeDepth.y - _HazeDepth.x), 0.0, 1.0));
    #endif
    return seen;
  }
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb = mix(Hazy(result.rgb * AllLight(n, worldPosition), worldPosition), result.rgb * _Sky.rgb, uv2.x);

shader Room Glass
like Room
queue transparent
blend alpha
cull off
write color
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = texture(_MainTex, uv) * _Color * color;
  result.rgb = mix(Hazy(result.rgb * AllLight(n, worldPosition), worldPosition), result.rgb * _Dim.rgb, uv2.x);
