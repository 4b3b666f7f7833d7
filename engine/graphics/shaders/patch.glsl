R"glsl(
// What lies flat in the grass: a trodden path, a paved square or a pond. uv.x tells the metres from its edge.
blend alpha
order -40
uniform vec4 _Color = .83 .69 .50 1
uniform vec4 _Moss = .47 .60 .40 1
uniform float _Paved = 0
uniform float _Flooded = 0

float Chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.99, 78.23))) * 437.585); }

vec4 Trodden(vec2 p, float inside) {
  vec3 color = _Color.rgb * mix(.88, 1., smoothstep(.14, .22, inside));
  color *= 1. + .035 * smoothstep(.3, .4, Wave(p.x * 1.3 + Wave(p.y * .9) * 2.) * Wave(p.y * 1.1));
  vec2 cell = floor(p * 1.4);
  float chance = Chance(cell);
  float pebble = length(fract(p * 1.4) - .25 - .5 * fract(chance * vec2(7, 31)));
  color *= 1. - .13 * step(.6, chance) * (1. - smoothstep(chance * .13, chance * .13 + .03, pebble));
  return vec4(color, smoothstep(0., .04, inside));
}

/// Slabs in rows, some of them gone, with moss between.
vec4 Paved(vec2 p, float inside) {
  vec2 grid = p / vec2(1.3, 1);
  grid.x += floor(grid.y) * .5;
  float chance = Chance(floor(grid));
  vec2 off = (fract(grid) - .5) * vec2(1.3, 1);
  float gap = max(length(max(abs(off) - vec2(.47, .32), 0.)) - .14, .1 - inside);
  vec3 slab = _Color.rgb * (.92 + .12 * chance) * (1. - .12 * smoothstep(-.09, -.05, gap));
  float isSlab = (1. - smoothstep(-.02, .01, gap)) * step(.07, chance);
  return vec4(mix(_Moss.rgb, slab, isSlab), smoothstep(0., .04, inside));
}

vec4 Paint() {
  vec2 p = place.xz;
  float inside = uv.x + Wave(p.x * 1.7 + p.y * .6) * Wave(p.y * 1.5 - p.x * .4) * .16;
  vec4 ground = _Paved > .5 ? Paved(p, inside) : Trodden(p, inside);
  float sunlit = Sunlit();
  vec3 color = Light(ground.rgb, vec3(0, 1, 0), 0., sunlit);
  if (_Flooded > .5 && inside > .6) {
    vec3 water = Sea(vec3(.42, .90, .86), vec3(.10, .52, .78), vec3(1), (inside - .65) * 2., p, time.x);
    color = mix(color, water * mix(.75, 1., sunlit), smoothstep(.6, .65, inside));
  }
  return vec4(Finish(color), ground.a);
}
)glsl"
