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
)glsl"
