# The skin of a blob. Its picture is grey: half grey leaves the colour as it is. A soft one is rounded like a drop, a
# solid one keeps its facets.

shader Periodo Blob
queue solid
_MainTexture texture white
_MainColor color 0.3 0.88 0.8 1
_SecondTex texture white
_SecondColor color 1 1 1 1
_Progress float 0
_Tint color 0 0 0 0
_Scale vector 1 1 1 1
_Facets float 0
cull off
functions:
  vec3 Skin(vec3 color, float grey) {
    float tone = grey * 2.0;
    return tone < 1.0 ? color * mix(0.5, 1.0, tone) : mix(color, vec3(1.0), (tone - 1.0) * 0.7);
  }
  vec3 Dome(vec2 p) {
    float r = min(length(p), 1.0), s = pow(r, 2.2) * 0.97;
    return vec3(p / max(r, 0.001) * s, -sqrt(max(0.0, 1.0 - s * s)));
  }
  float Spot(vec2 p, vec2 middle, vec2 size) {
    return 1.0 - smoothstep(0.8, 1.05, length((p - middle) / size));
  }
vertex:
  position.xy *= _Scale.xy;
fragment:
  vec2 p = uv * 2.0 - 1.0;
  vec3 skin = mix(Skin(_MainColor.rgb, texture(_MainTexture, uv).r), Skin(_SecondColor.rgb, texture(_SecondTex, uv).r), _Progress);
  skin = mix(skin, _Tint.rgb, _Tint.a);
  vec3 n = _Facets > 0.5 ? normalize(worldNormal) : Dome(p);
  float light = dot(n, normalize(vec3(-0.45, 0.7, -0.8)));
  skin *= 0.66 + 0.42 * clamp(light * 0.5 + 0.5, 0.0, 1.0);
  skin = mix(skin, vec3(1.0), 0.16 * smoothstep(0.72, 1.0, light));
  if (_Facets < 0.5) {
    skin += 0.12 * _MainColor.rgb * smoothstep(0.55, 1.0, -n.y);
    skin = mix(skin, vec3(1.0), 0.85 * max(Spot(p, vec2(-0.5, 0.52), vec2(0.16, 0.1)), Spot(p, vec2(-0.7, 0.3), vec2(0.05, 0.055))));
  } else {
    skin = mix(skin, vec3(1.0), 0.75 * max(Spot(p, vec2(-0.62, 0.5), vec2(0.045, 0.16)), Spot(p, vec2(-0.62, 0.24), vec2(0.045, 0.05))));
  }
  result = vec4(skin, 1.0);

# A puff of a gas: light above, dark below the middle of the whole cloud.

shader Periodo Gas
queue transparent
_Color color 0.6 0.3 0.9 1
_ShineColor color 1 1 1 1
_ShineSize float 1.5
_ShadowColor color 0 0 0 1
_ShadowOffset float 0.2
_ShadowSize float 1.6
_Center vector 0 0 0 0
_Scale vector 1 1 1 1
_Alpha float 1
blend alpha
cull off
write color
vertex:
  position.xy *= _Scale.xy;
fragment:
  vec2 p = uv * 2.0 - 1.0;
  float r = length(p);
  vec3 way = worldPosition - _Center.xyz;
  vec3 puff = _Color.rgb;
  puff = mix(puff, _ShineColor.rgb, 0.55 * clamp((way.y - way.x * 0.5) / _ShineSize, 0.0, 1.0));
  puff = mix(puff, _ShadowColor.rgb, 0.75 * clamp((-way.y - _ShadowOffset) / _ShadowSize, 0.0, 1.0));
  puff *= 1.0 - 0.1 * smoothstep(0.72, 1.0, r);
  result = vec4(puff, (1.0 - smoothstep(0.9, 1.0, r)) * _Alpha * color.a);

# Liquid in a vessel: its surface makes waves.

shader Periodo Liquid
like Lit Transparent
_Progress float 0
_WaveHeight float 0
_WaveLength float 1.6
_Top float 0.98
vertex:
  vec3 place = (Object * vec4(position, 1.0)).xyz;
  if (position.y > _Top) position.y += _WaveHeight * sin((_Progress - place.x) * _WaveLength);

# Frost that grows from the edges, or from the middle.

shader Periodo Frost
like Flat
_Mask vector 0 0 0 1
_Progress float 0
_FromMiddle float 0
fragment:
  vec4 ice = texture(_MainTex, uv);
  vec2 p = abs(uv * 2.0 - 1.0);
  float r = length(p * p), from = 1.5 - mix(1.2, 0.95, _FromMiddle) * _Progress;
  r = mix(r, 2.0 - 1.6 * length(p), _FromMiddle);
  ice.a *= 0.92 * smoothstep(from, from + 0.6, r + 0.35 * (ice.g - 0.8)) * min(1.0, 2.0 * _Mask.y);
  result = ice * _Color * color;

# A block of ice: clear in front, bright at its edges. The picture's red, green and blue lines are the cracks of its
# first, second and third step.

shader Periodo Ice
queue transparent
_CrackTex texture black
_Cracks float 0
_Color color 0.72 0.92 1 0.42
blend alpha
cull off
write color
fragment:
  vec3 n = normalize(worldNormal);
  float edge = 1.0 - abs(n.z), light = dot(n, normalize(vec3(-0.45, 0.7, -0.8)));
  float streak = smoothstep(0.02, 0.0, abs(fract((uv.x + uv.y) * 1.3 + 0.12) - 0.5) - 0.06);
  vec3 lines = texture(_CrackTex, uv).rgb;
  float crack = clamp(dot(lines, clamp(vec3(_Cracks, _Cracks - 1.0, _Cracks - 2.0), 0.0, 1.0)), 0.0, 1.0);
  result = vec4(mix(_Color.rgb, vec3(1.0), clamp(0.25 + 0.6 * light * edge + 0.25 * streak + crack, 0.0, 1.0)), clamp(_Color.a + 0.42 * edge + 0.14 * streak + 0.75 * crack, 0.0, 1.0));

# A picture that is seen from its front only.

shader Periodo One Sided
like Flat
cull back

# The outline of a picture, filled with one colour.

shader Periodo Silhouette
like Flat
fragment:
  result = vec4(_Color.rgb, _Color.a * texture(_MainTex, uv).a);

# A part of a picture that holds several, or a picture that runs on and on.

shader Periodo Strip
like Flat
_Offset_X float 0
_Offset_Y float 0
_Part vector 1 1 0 0
fragment:
  result = texture(_MainTex, uv * _Part.xy + vec2(_Offset_X, _Offset_Y)) * _Color * color;
