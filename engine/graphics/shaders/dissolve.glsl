R"glsl(
// A unit that burns away: from whole at 0 to nothing at 1.
tag DisableOutline
#define DISSOLVES
cuts yes
each float _DissolveThreshold = 0

float Left() {
  vec3 p = local * 7.;
  float noise = .5 + .25 * (sin(p.x + 2. * sin(p.y * 1.3)) + sin(p.z * 1.7 + p.y + 2. * sin(p.x * .9)));
  return noise * .96 + .02 - _DissolveThreshold;
}
void Cut() {
  if (Left() < 0.) discard;
}
vec3 Dissolve(vec3 color) {
  return mix(vec3(1.5, .75, .2), color, clamp(Left() * 12., _DissolveThreshold > 0. ? 0. : 1., 1.));
}
)glsl"
