R"glsl(
// Everything solid: figures, buildings, props.
outline yes
each float _IsGetHit = 0
each float _IsPoisoned = 0
each float _IsFreezed = 0
each float _Opacity = 1
each vec4 _Color = 1 1 1 1
each vec4 _MainTex_ST = 1 1 0 0
uniform sampler2D _MainTex = white

vec4 Paint() {
  vec3 facing = normalize(normal);
#ifdef PART
  vec3 color = tint.rgb * _Color.rgb;
#ifdef FACE
  color = PaintFace(color, int(look.x * 255. + .5));
#endif
  float rim = look.y, glow = look.z;
#else
  vec3 color = tint.rgb * _Color.rgb * Picture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw).rgb;
  float rim = .6, glow = 0.;
#endif
  color = Affected(Graded(color, place.y, glow), _IsPoisoned, _IsFreezed);
  float sunlit = Sunlit();
  vec3 lit = Light(color, facing, rim + _IsFreezed, sunlit);
#if defined(FACE) && FINE_LIGHT
  vec3 halfway = normalize(sun.xyz + normalize(eye.xyz - place));
  lit += look.w * sunlit * pow(max(dot(facing, halfway), 0.), 24.);
#endif
  lit = mix(mix(lit, color, glow), vec3(1), _IsGetHit * .7);
#ifdef DISSOLVES
  lit = Dissolve(lit);
#endif
#ifdef SHADES
  return Shade(lit, facing, _Opacity);
#endif
  return vec4(Finish(lit), _Opacity * _Color.a);
}
)glsl"
