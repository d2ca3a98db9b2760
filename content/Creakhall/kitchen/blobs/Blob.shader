# Jelly in the light of its room. It is drawn toward the soft point that lags behind it, or toward a nozzle, and stretches
# along its way.

shader Creakhall Blob
like Room
_LocalPosition vector 0 0 0 0
_LocalVelocity vector 0 1 0 0
_ImpactDirection vector 0 1 0 0
_Heavy float 0
_Inside float 0
_StencilOp float 0
stencil 5 _StencilOp keep
vertex:
  float far = length(_LocalPosition.xy);
  vec2 pull = far > 0.001 ? _LocalPosition.xy / far : vec2(0.0, 1.0);
  position.xy += _LocalPosition.xy * _LocalPosition.w * smoothstep(-0.4, 1.1, dot(position.xy, pull));
  float along = dot(position.xy, _LocalVelocity.xy), fast = min(_LocalVelocity.z * 0.012, 0.22);
  position.xy = mix(position.xy, _LocalVelocity.xy * along, -0.5 * fast) * (1.0 - 0.5 * fast) + _LocalVelocity.xy * along * fast;
  float high = dot(position.xy, _ImpactDirection.xy);
  position.xy -= _ImpactDirection.xy * high * 0.25 * _ImpactDirection.w * _Heavy;
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = _Color * color;
  vec3 lit = Hazy(result.rgb * AllLight(n, worldPosition), worldPosition);
  result.rgb = mix(lit, result.rgb * vec3(1.12, 1.02, 0.82), 0.6 * _Inside);

# What else of a blob is inside a belly, seen through its window.
shader Creakhall Swallowed
like Room
stencil 5 equal keep

# A bottle swells in its middle the more it has sprayed, as if it held its breath.
shader Creakhall Soda Bottle
like Room
_inflateAmmount float 0
vertex:
  float belly = exp(-9.0 * (position.y + 0.25) * (position.y + 0.25));
  position.xz *= 1.0 + 0.55 * _inflateAmmount * belly;
  position.y *= 1.0 - 0.1 * _inflateAmmount;

# An arm has the colour of who has it, and is darker where it comes out.
shader Creakhall Blob Arm
like Room
fragment:
  vec3 n = normalize(worldNormal) * (gl_FrontFacing ? 1.0 : -1.0);
  result = vec4(Hazy(uv.x * _Color.rgb * AllLight(n, worldPosition), worldPosition), 1.0);

# Is drawn into a nozzle: what is nearest goes first, and thin.
shader Creakhall Sucked Toy
like Room
_LocalPosition vector 0 0 0 1
vertex:
  float far = length(_LocalPosition.xyz);
  vec3 pull = far > 0.001 ? _LocalPosition.xyz / far : vec3(0.0, 1.0, 0.0);
  float ahead = dot(position, pull);
  float gone = smoothstep(0.0, 1.0, far * 0.6 + min(far, 1.0) * ahead * 0.6);
  position = pull * (ahead + far * gone) + (position - pull * ahead) * (1.0 - gone * (0.6 + 0.3 * _LocalPosition.w));

# Gives way where fingers press.
shader Creakhall Big Monster
like Room
_DeformPosition vector 0 0 0 0
vertex:
  vec2 way = position.xy - _DeformPosition.xy;
  float near = _DeformPosition.w * exp(-dot(way, way) * 5.0);
  position.z -= 0.3 * near;
  position.xy += way * near * 0.35;

# A trunk swells where somebody is on the way through, and its mouth flaps while it works.
shader Creakhall Trunk
like Room
_DeformPosition0 vector 0 0 0 0
_DeformPosition1 vector 0 0 0 0
_DeformPosition2 vector 0 0 0 0
_FlapDeformPosition vector 0 0 0 0
_FlapTimeStrengthDistance vector 0 0 1 0
vertex:
  vec3 place = (Object * vec4(position, 1.0)).xyz;
  vec3 w0 = place - _DeformPosition0.xyz, w1 = place - _DeformPosition1.xyz, w2 = place - _DeformPosition2.xyz;
  float swollen = _DeformPosition0.w * exp(-3.5 * dot(w0, w0)) + _DeformPosition1.w * exp(-3.5 * dot(w1, w1)) +
                  _DeformPosition2.w * exp(-3.5 * dot(w2, w2));
  position += normal * 0.42 * swollen;
  vec3 off = place - _FlapDeformPosition.xyz;
  float flap = _FlapTimeStrengthDistance.y * exp(-dot(off, off) * 4.0);
  position += normal * 0.07 * flap * sin(_FlapTimeStrengthDistance.x + off.x * 9.0);
