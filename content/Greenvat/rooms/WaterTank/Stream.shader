# Water that falls: round, with light along its middle and streaks that run down, and it dissolves where it lands.
shader Greenvat Stream
like Flat
fragment:
  float across = abs(uv.y - 0.5) * 2.0;
  float streaks = 0.5 + 0.5 * sin(uv.y * 23.0 + 2.0 * sin(uv.x * 9.0 + Time.x * 14.0));
  result = _Color * color;
  result.rgb = mix(result.rgb, vec3(1.0), 0.55 * smoothstep(0.75, 0.0, across) + 0.2 * streaks);
  result.a *= smoothstep(1.0, 0.7, across) * smoothstep(0.0, 0.16, uv.x);
