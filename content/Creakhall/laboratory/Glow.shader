# Light on what lies behind it.

shader Creakhall Laboratory Glow
like Flat
blend add

# Particles in the colours of a mix: what is red takes the first one, green the second, blue the third, black the fourth.
shader Creakhall Laboratory Particles
like Flat
_ColorSet1 color 0.3 0.8 0.9 1
_ColorSet2 color 0.9 1 1 1
_ColorSet3 color 1 0.8 0.3 1
_ColorSet4 color 0.2 0.5 0.7 1
fragment:
  float named = clamp(color.r + color.g + color.b, 0.0, 1.0);
  vec3 worn = _ColorSet1.rgb * color.r + _ColorSet2.rgb * color.g + _ColorSet3.rgb * color.b + _ColorSet4.rgb * (1.0 - named);
  result = texture(_MainTex, uv) * vec4(worn, color.a);
