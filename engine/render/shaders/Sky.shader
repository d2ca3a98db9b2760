# A sky from one colour at the foot to another at the top, with a halo round a direction. Put it on anything that fills
# the view; it lies behind everything.

shader Sky
queue background
_ColorTop color 0.2 0.4 0.8 1
_ColorBottom color 0.8 0.9 1 1
_ColorHalo color 1 1 1 0
_HaloDirection vector 0 0 1 0
_HaloSize float 0.2
cull off
write color
fragment:
  result = mix(_ColorBottom, _ColorTop, smoothstep(0.0, 1.0, uv.y)) * color;
  vec3 way = normalize(worldPosition - Eye);
  float near = 1.0 - clamp(distance(way, normalize(_HaloDirection.xyz)) / max(_HaloSize, 1e-3), 0.0, 1.0);
  result.rgb = mix(result.rgb, _ColorHalo.rgb, _ColorHalo.a * near * near);
