R"glsl(
// Ground of any shape. Its corners tell what lies there: uv how many metres inside a way and a paving, red how dry or
// light it is, green how open to the sky, blue sand from a half on, alpha flowers toward a half and bare rock at 0.
// So a mesh without colours is sand.
tag DisableOutline
order 10
uniform vec4 _Grass = .47 .74 .33 1
uniform vec4 _Dry = .64 .82 .36 1
uniform vec4 _Lush = .30 .62 .38 1
uniform vec4 _Earth = .83 .67 .45 1
uniform vec4 _Paving = .74 .72 .68 1
uniform vec4 _Sand = 1 .90 .66 1
uniform vec4 _RockDark = .50 .40 .40 1
uniform vec4 _RockLight = .82 .68 .54 1
uniform vec4 _PetalA = 1 1 1 1
uniform vec4 _PetalB = 1 .85 .3 1
uniform vec4 _Cracks = 0 0 0 0
uniform float _WaterHeight = -1.2

float Chance(vec2 cell) {
  vec2 mixed = fract(cell * vec2(.3183, .3679) + .13) * 17.;
  return fract(mixed.x * mixed.y * (mixed.x + mixed.y));
}
float Inside(float depth) { return clamp(depth * 25., 0., 1.); }

/// Round stones in crooked rows, which thin out toward the edge.
vec3 Cobbled(vec3 under, vec2 p, float depth) {
  vec2 grid = p * vec2(1.05, 1.3);
  grid.x += floor(grid.y) * .41;
  float chance = Chance(floor(grid));
  vec2 off = fract(grid) - .5;
  off *= off;
  float gap = sqrt(sqrt(dot(off, off)) + .25 * (off.x + off.y)) - .46 - .04 * chance + max(.35 - depth, 0.);
  vec3 stone = _Paving.rgb * (.9 + .16 * fract(chance * 7.) - .1 * Inside(gap + .09));
  return mix(mix(under, _Paving.rgb * .72, .6 * Inside(depth - .2)), stone, Inside(-gap) * step(.06, chance));
}

vec4 Paint() {
  vec2 p = place.xz;
  float fray = Wave(p.x * 2.3 + p.y * .9) * Wave(p.y * 2.1 - p.x * .7);
  // Tiles repeat, so the broad patches come from the place.
  float broad = Wave(p.x * .53 + Wave(p.y * .37) * 1.6) * Wave(p.y * .47 + p.x * .13 + 1.3);
  float tone = tint.r + broad * .26 + fray * .035;
  vec3 color = mix(_Lush.rgb, _Grass.rgb, .55 * clamp(tone * 2.4, 0., 1.) + .45 * Inside((tone - .34) * 2.));
  color = mix(color, _Dry.rgb, .5 * clamp(tone * 3. - 1.5, 0., 1.) + .35 * Inside((tone - .66) * 2.));

  vec2 grid = vec2(p.x + p.y * .37, p.y - p.x * .29) * 1.9;
  float chance = Chance(floor(grid));
  vec2 off = fract(grid) - .25 - .5 * fract(chance * vec2(7, 31));
  float speck = length(off);
  float blade = Inside(.05 - abs(abs(off.x - off.y * .3) - .07 - off.y * .3) - abs(off.y) * .25) * step(.62, chance);
  color *= 1. - .13 * blade;
  vec3 petal = speck < .055 ? _PetalB.rgb : fract(chance * 53.) < .6 ? _PetalA.rgb : _PetalB.rgb;
  color = mix(color, petal, Inside(.17 - speck) * step(chance, (1. - tint.a) * 1.3));

  float pebble = 1. - .13 * Inside(chance * .2 - speck) * step(.72, chance);
  float way = uv.x + fray * .13, sand = (tint.b - .5) * 4. + fray * .1;
  color *= 1. - .1 * Inside(max(way, sand) + .13);
  color = mix(color, _Earth.rgb * pebble * (.9 + .1 * Inside(way - .16) + .05 * broad), Inside(way));
  if (uv.y > 0.) color = Cobbled(color, p + fray * .05, uv.y);
  float wet = Inside(_WaterHeight + .24 + .05 * Wave(time.x * 1.5 + p.x * .4) - place.y);
  color = mix(color, _Sand.rgb * (.5 + .5 * pebble + .025 * Inside(fray + broad - .3)), Inside(sand));
  if (tint.a < .25) color = mix(_RockDark.rgb, _RockLight.rgb, tint.r);
  color *= mix(vec3(.55, .56, .72), vec3(1), tint.g - wet * .3);

  color = Light(color, normalize(normal), 0., Sunlit());
  if (_Cracks.a > 0.) {
    float crack = abs(broad + fray * .09 + .12) * 9. + max(tint.r - .35, 0.) * 1.8 + Inside(max(max(way, sand), uv.y));
    color = mix(color, _Cracks.rgb * (1.05 + .15 * Wave(time.x * 2. + p.y)), Inside(.42 - crack) * step(.25, tint.a));
    color += _Cracks.rgb * .16 * max(1. - crack, 0.);
  }
  return vec4(Finish(color), 1);
}
)glsl"
