R"glsl(
// The sea alone, with foam where it meets the land.
cast no
order 11
uniform vec4 _ColorA = .10 .52 .78 1
uniform vec4 _ColorB = .42 .90 .86 1
uniform vec4 _TopFoamColor = 1 1 1 1
uniform float _UnScaledTime = 0

vec4 Paint() {
  float clock = _UnScaledTime > 0. ? _UnScaledTime : time.x;  // goes on while the game is paused
  vec2 p = place.xz;
  float out_ = Offshore(p);
  vec3 color = Sea(_ColorB.rgb, _ColorA.rgb, mix(_ColorB.rgb, _TopFoamColor.rgb, _TopFoamColor.a), out_, p, clock);
  vec2 drift = p * .35 + vec2(clock * .12, clock * .07);
  float glint = sin(drift.x * 3. + sin(drift.y * 2.) * 2.) * sin(drift.y * 3.3 + sin(drift.x * 1.7) * 2.);
  color = mix(color, _TopFoamColor.rgb, smoothstep(.88, .96, glint) * .35 * _TopFoamColor.a);
  return vec4(Finish(color * mix(vec3(.75), vec3(1), Sunlit())), 1);
}
)glsl"
