R"glsl(
// The sea of a chart, in the interface: deeps and shallows, lines of the compass, and little waves that come and go.
paints image
blend alpha
uniform vec4 _Shallow = .20 .70 .90 1
uniform vec4 _Deep = .11 .47 .82 1
uniform vec4 _Size = 1000 1000 0 0
uniform float _Seconds = 0

vec4 Paint() {
  vec2 at = (spot - .5) * _Size.xy;
  float thin = fwidth(at.x);
  float depth = .5 + .25 * (sin(at.y * .0041 + 2. * sin(at.x * .0045)) + sin(at.x * .0052 - at.y * .0023));
  vec3 color = mix(_Shallow.rgb, _Deep.rgb, .6 * depth + .13 * (smoothstep(.4, .41, depth) + smoothstep(.7, .71, depth)));
  vec2 toLine = abs(fract(at / 360.) - .5) * 360.;
  color += .05 * clamp((1.5 - min(toLine.x, toLine.y)) / thin + .5, 0., 1.);

  vec2 cell = at / vec2(210, 110);
  cell.x += floor(cell.y) * .37;
  vec2 chance = fract(floor(cell) * mat2(.437, .719, .291, .563));
  chance = fract(chance * (chance.yx * 31. + 17.));
  float life = fract(_Seconds * .16 + chance.x * 7.);
  vec2 wave = (fract(cell) - .3 - .4 * chance) * vec2(210, 110) - vec2(life * 20. - 10., 0);
  float hump = abs(fract(wave.x / 34.) - .5) * 2.;
  float width = 3.2 * (1. - wave.x * wave.x / 1700.);
  float crest = clamp((width - abs(wave.y - hump * hump * 9.)) / thin + .5, 0., 1.);
  return vec4(mix(color, vec3(.88, .98, 1), crest * life * (1. - life) * 2.4), 1) * tint;
}
)glsl"
