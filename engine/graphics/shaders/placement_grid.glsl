R"glsl(
// Tiles to build on, within _Bounds; red where a module holds too much or a bridge needs its way.
blend alpha
order -20
uniform vec4 _Bounds[16]
uniform vec4 _Blocked[16]
uniform vec4 _Forbid[32]
uniform vec4 _BridgeSize
uniform float _ForbidRadius = 0
uniform float _TileSize = 1
uniform float _Strength = 1

/// Areas are given as lowest and highest x, lowest and highest z.
float Within(vec2 p, vec4 area) { return step(area.x, p.x) * step(p.x, area.y) * step(area.z, p.y) * step(p.y, area.w); }

vec4 Paint() {
  vec2 p = place.xz;
  float inside = 0., blocked = 0.;
  vec2 corner = vec2(0);
  for (int i = 0; i < _BoundsCount; i++)
    if (Within(p, _Bounds[i]) > 0.) inside = 1., corner = _Bounds[i].xz;
  for (int i = 0; i < _BlockedCount; i++) blocked = max(blocked, Within(p, _Blocked[i]));
  vec2 tile = (p - corner) / _TileSize;
  vec2 middle = (floor(tile) + .5) * _TileSize + corner;
  for (int i = 0; i < _ForbidCount; i++) {
    vec2 reach = _BridgeSize.xy * vec2(0, 1) + (_ForbidRadius + vec2(.5, 1)) * _TileSize;
    vec2 apart = abs(middle - _Forbid[i].xy);
    blocked = max(blocked, step(apart.x, reach.x) * step(apart.y, reach.y));
  }
  vec2 line = abs(fract(tile) - .5), soft = fwidth(tile);
  float lines = max(smoothstep(.47 - soft.x, .47, line.x), smoothstep(.47 - soft.y, .47, line.y));
  vec3 color = mix(vec3(1), vec3(1, .25, .2), blocked);
  return vec4(color, _Strength * inside * mix(mix(.08, .38, blocked), .75, lines));
}
)glsl"
