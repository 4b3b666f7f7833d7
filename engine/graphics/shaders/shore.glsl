R"glsl(
// Where land is: rounded rectangles (centre x, z, half size x, z), or a disc of _Radius when there are none.
uniform vec4 _Areas[16]
uniform float _Radius = 19

/// Distance to the border of the land; below 0 inside.
float Offshore(vec2 p) {
  float nearest = _AreasCount > 0 ? 1e9 : length(p) - _Radius;
  for (int i = 0; i < _AreasCount; i++) {
    vec2 q = abs(p - _Areas[i].xy) - _Areas[i].zw + 3.;
    nearest = min(nearest, length(max(q, 0.)) + min(max(q.x, q.y), 0.) - 3.);
  }
  float angle = atan(p.y, p.x);
  if (_AreasCount > 0) return nearest + sin(p.x * .5) * sin(p.y * .43) * .5;
  return nearest + sin(angle * 3. + .7) * .9 + sin(angle * 7.) * .45 + sin(angle * 13. + 2.) * .2;
}

vec3 Sea(vec3 shallow, vec3 deep, vec3 foam, float out_, vec2 p, float clock) {
  vec3 sea = mix(shallow, deep, smoothstep(0., 7., out_));
  float wave = sin(out_ * 2.6 - clock * 1.5 + sin((p.x + p.y) * .35) * .8);
  sea += smoothstep(.86, .97, wave) * .22 * (1. - smoothstep(1., 6., out_));
  return mix(foam, sea, smoothstep(.16, .24, out_ + .08 * sin(clock * 1.5 + p.x * .4)));
}
)glsl"
