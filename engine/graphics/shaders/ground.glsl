R"glsl(
// A whole island painted on one plane, to try things on: grass, a shore of sand, and the sea around it.
cast no
order 10
uniform vec4 _GrassA = .47 .72 .37 1
uniform vec4 _Dry = .66 .80 .40 1
uniform vec4 _Lush = .33 .62 .42 1
uniform vec4 _Shallow = .42 .90 .86 1
uniform vec4 _Deep = .10 .52 .78 1
uniform vec4 _Sand = 1 .90 .66 1

vec4 Paint() {
  vec2 p = place.xz;
  float reach = Offshore(p), out_ = reach - 2.4;
  vec3 color;
  if (out_ > .05) {
    color = Sea(_Shallow.rgb, _Deep.rgb, vec3(1), out_, p, time.x);
  } else {
    vec3 grass = _GrassA.rgb;
    float patches = Wave(p.x * .31 + Wave(p.y * .23) * 2.) * Wave(p.y * .27 + 1.3);
    grass = mix(grass, _Dry.rgb, smoothstep(.2, .9, patches) * .55);
    grass = mix(grass, _Lush.rgb, smoothstep(.2, .9, -patches) * .55);
    vec3 land = mix(mix(_Sand.rgb, _Sand.rgb * vec3(.93, .87, .79), smoothstep(0., 2.4, reach)), grass,
                    1. - smoothstep(-.04, .04, reach));
    land = mix(land, _GrassA.rgb * vec3(.77, .83, .70), (1. - smoothstep(0., .28, abs(reach + .26))) * .75 * step(reach, 0.));
    color = mix(vec3(1), Light(land, vec3(0, 1, 0), 0., Sunlit()), 1. - smoothstep(-.05, .05, out_));
  }
  return vec4(Finish(color), 1);
}
)glsl"
