# A picture whose red, green, blue and remaining parts are drawn in four colours of choice.

shader Palette
queue transparent
_MainTex texture white
_Color1 color 1 1 1 1
_Color2 color 1 1 1 1
_Color3 color 1 1 1 1
_Color4 color 0 0 0 1
_Color color 1 1 1 1
_PanTime float 0
_PannerSpeed vector 0 0 0 0
blend alpha
cull off
write color
functions:
  vec4 Recoloured(vec4 parts, vec4 a, vec4 b, vec4 c, vec4 rest) {
    float sum = parts.r + parts.g + parts.b;
    vec4 mixed = a * parts.r + b * parts.g + c * parts.b + rest * max(0.0, 1.0 - sum);
    return vec4(mixed.rgb / max(1.0, sum), parts.a);
  }
fragment:
  vec4 parts = texture(_MainTex, uv + _PannerSpeed.xy * _PanTime);
  result = Recoloured(parts, _Color1, _Color2, _Color3, _Color4) * _Color * color;

# The four colours are a row of a small picture, counted from the top.
shader Palette Rows
like Palette
_ColorSetTex texture white
_ColorSet float 0
fragment:
  vec4 parts = texture(_MainTex, uv + _PannerSpeed.xy * _PanTime);
  ivec2 size = textureSize(_ColorSetTex, 0);
  int row = clamp(size.y - 1 - int(_ColorSet + 0.5), 0, size.y - 1);
  #define SETCOLOR(i) texelFetch(_ColorSetTex, ivec2(min(i, size.x - 1), row), 0)
  result = Recoloured(parts, SETCOLOR(0), SETCOLOR(1), SETCOLOR(2), SETCOLOR(3)) * _Color * color;
