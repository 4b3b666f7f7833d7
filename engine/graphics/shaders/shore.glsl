R"glsl(
// How far each place lies off the land, as Shore has drawn it; without one there is a round island.
uniform sampler2D _ShoreMap = white
uniform vec4 _ShoreArea = 0 0 0 0

/// Nearly a sine, for a fraction of its price: the ground fills most of the picture.
float Wave(float x) {
  float u = fract(x * .15915494) * 2. - 1.;
  return 4. * u * (abs(u) - 1.);
}

/// Below 0 on land.
float Offshore(vec2 p) {
  float island = length(p) - 19. + Wave(p.x * .27 + p.y * .11 + .7) * Wave(p.y * .23 - p.x * .07 + 2.) * 1.3;
  return _ShoreArea.z > 0. ? texture(_ShoreMap, (p - _ShoreArea.xy) * _ShoreArea.zw).r : island;
}

vec3 Sea(vec3 shallow, vec3 deep, vec3 foam, float out_, vec2 p, float clock) {
  vec3 sea = mix(shallow, deep, smoothstep(0., 7., out_));
  float wave = Wave(out_ * 2.6 - clock * 1.5 + Wave((p.x + p.y) * .35) * .8);
  sea += smoothstep(.86, .97, wave) * .22 * (1. - smoothstep(1., 6., out_));
  return mix(foam, sea, smoothstep(.16, .24, out_ + .08 * Wave(clock * 1.5 + p.x * .4)));
}
)glsl"
