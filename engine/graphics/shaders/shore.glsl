R"glsl(
// Where land is: rounded rectangles (centre x, z, half size x, z), or a disc of _Radius when there are none.
uniform vec4 _Areas[16]
uniform float _Radius = 19

/// Nearly a sine, for a fraction of its price: the ground fills most of the picture.
float Wave(float x) {
  float u = fract(x * .15915494) * 2. - 1.;
  return 4. * u * (abs(u) - 1.);
}

/// Distance to the border of the land; below 0 inside.
float Offshore(vec2 p) {
  float nearest = _AreasCount > 0 ? 1e9 : length(p) - _Radius;
  for (int i = 0; i < _AreasCount; i++) {
    vec2 q = abs(p - _Areas[i].xy) - _Areas[i].zw + 3.;
    nearest = min(nearest, length(max(q, 0.)) + min(max(q.x, q.y), 0.) - 3.);
  }
  return nearest + Wave(p.x * .27 + p.y * .11 + .7) * Wave(p.y * .23 - p.x * .07 + 2.) * (_AreasCount > 0 ? .5 : 1.3);
}

vec3 Sea(vec3 shallow, vec3 deep, vec3 foam, float out_, vec2 p, float clock) {
  vec3 sea = mix(shallow, deep, smoothstep(0., 7., out_));
  float wave = Wave(out_ * 2.6 - clock * 1.5 + Wave((p.x + p.y) * .35) * .8);
  sea += smoothstep(.86, .97, wave) * .22 * (1. - smoothstep(1., 6., out_));
  return mix(foam, sea, smoothstep(.16, .24, out_ + .08 * Wave(clock * 1.5 + p.x * .4)));
}
)glsl"
