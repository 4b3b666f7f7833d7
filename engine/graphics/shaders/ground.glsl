R"glsl(
// An island: grass in two greens, a shore of sand, and the sea around it.
cast no
uniform float _Radius = 19

vec4 Paint() {
  vec2 p = place.xz;
  float angle = atan(p.y, p.x);
  float reach = length(p) + sin(angle * 3. + .7) * .9 + sin(angle * 7.) * .45 + sin(angle * 13. + 2.) * .2;
  vec2 field = floor(p / 2.);
  vec3 grass = mix(vec3(.47, .72, .37), vec3(.51, .76, .40), mod(field.x + field.y, 2.));
  float patches = sin(p.x * .31 + sin(p.y * .23) * 2.) * sin(p.y * .27 + 1.3);
  grass = mix(grass, vec3(.66, .80, .40), smoothstep(.2, .9, patches) * .55);
  grass = mix(grass, vec3(.33, .62, .42), smoothstep(.2, .9, -patches) * .55);

  float shore = _Radius + 2.4, out_ = reach - shore;
  vec3 sand = mix(vec3(1, .90, .66), vec3(.93, .78, .52), smoothstep(_Radius, shore, reach));
  vec3 land = mix(sand, grass, 1. - smoothstep(-.04, .04, reach - _Radius));
  land = mix(land, vec3(.36, .60, .26), (1. - smoothstep(0., .28, abs(reach - _Radius + .26))) * .75 * step(reach, _Radius));

  vec3 sea = mix(vec3(.42, .90, .86), vec3(.10, .52, .78), smoothstep(0., 7., out_));
  float wave = sin(out_ * 2.6 - time.x * 1.5 + sin(angle * 9.) * .5);
  sea += smoothstep(.86, .97, wave) * .22 * (1. - smoothstep(1., 6., out_));
  sea = mix(vec3(1), sea, smoothstep(.16, .24, out_ + .08 * sin(time.x * 1.5)));
  vec3 color = mix(sea, Light(land, vec3(0, 1, 0), 0., Sunlit()), 1. - smoothstep(-.05, .05, out_));
  return vec4(Finish(color), 1);
}
)glsl"
