# The frame rates of the last seconds, side by side; the full height is 120.
shader Jiggum Graph
like Flat
_GraphArray0 float 0
_GraphArray1 float 0
_GraphArray2 float 0
_GraphArray3 float 0
_GraphArray4 float 0
_GraphArray5 float 0
_GraphArray6 float 0
_GraphArray7 float 0
_GraphArray8 float 0
_GraphArray9 float 0
_GraphArray10 float 0
_GraphArray11 float 0
_GraphArray12 float 0
_GraphArray13 float 0
_GraphArray14 float 0
_GraphArray15 float 0
_GraphArray16 float 0
_GraphArray17 float 0
_GraphArray18 float 0
_GraphArray19 float 0
_GraphArray20 float 0
_GraphArray21 float 0
_GraphArray22 float 0
_GraphArray23 float 0
_GraphArray24 float 0
_GraphArray25 float 0
_GraphArray26 float 0
_GraphArray27 float 0
_GraphArray28 float 0
_GraphArray29 float 0
_GraphArray30 float 0
_GraphArray31 float 0
functions:
  float Rate(int i) {
    float all[32] = float[32](_GraphArray0, _GraphArray1, _GraphArray2, _GraphArray3, _GraphArray4, _GraphArray5, _GraphArray6, _GraphArray7, _GraphArray8, _GraphArray9, _GraphArray10, _GraphArray11, _GraphArray12, _GraphArray13, _GraphArray14, _GraphArray15, _GraphArray16, _GraphArray17, _GraphArray18, _GraphArray19, _GraphArray20, _GraphArray21, _GraphArray22, _GraphArray23, _GraphArray24, _GraphArray25, _GraphArray26, _GraphArray27, _GraphArray28, _GraphArray29, _GraphArray30, _GraphArray31);
    return all[i];
  }
fragment:
  float rate = Rate(int(clamp(uv.x, 0.0, 0.999) * 32.0));
  result = vec4(mix(vec3(0.95, 0.35, 0.35), vec3(0.42, 0.76, 0.35), step(30.0, rate)), uv.y * 120.0 < rate ? 1.0 : 0.15);
