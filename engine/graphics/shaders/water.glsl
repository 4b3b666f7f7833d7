R"glsl(
// Water around land of any outline: waves run in and break, and light drifts over it. It is _ColorA where it is deep.
tag DisableOutline
cast no
order 11
uniform vec4 _ColorA = .10 .50 .80 1
uniform vec4 _ColorB = .36 .88 .84 1
uniform vec4 _TopFoamColor = 1 1 1 1
uniform float _Pace = 1
uniform float _Shade = .25

vec4 Paint() {
  vec2 p = place.xz;
  float clock = time.y * _Pace, out_ = Offshore(p);
  float swell = Wave(p.x * 1.3 + Wave(p.y * 1.1 + clock * .7) * 1.2 + clock * .5);
  float ripple = swell * Wave(p.y * 2.4 + p.x * .4 + swell * .7 + clock * .9);
  vec3 color = mix(_ColorB.rgb, _ColorA.rgb, smoothstep(-.6, 4.5, out_ + ripple * .3));
  float wave = Wave(out_ * 4.2 + clock * 1.6 + swell * .5);
  float foam = clamp((wave - .86) * 14., 0., 1.) * clamp(.62 - out_ * .24, 0., 1.);
  foam += clamp((ripple - .84) * 16., 0., 1.) * .26;
  foam += clamp((.2 + .05 * wave + .07 * ripple - out_) * 22., 0., 1.);
  color = mix(color, _TopFoamColor.rgb, min(foam, 1.) * _TopFoamColor.a);
  return vec4(Finish(color * (1. - _Shade * (1. - Sunlit()))), 1);
}
)glsl"
