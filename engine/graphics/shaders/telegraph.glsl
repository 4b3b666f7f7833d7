R"glsl(
// Where a blow will land: fills up until it does. Lies flat; a box unless _Round is 1. It is painted on a
// quad that is laid down, or with _OnPlane on a plane. Of a round one _Slice shows only so many degrees to each side.
blend alpha
order -10
each float _FillAmount = 0
each float _Round = 0
each float _Slice = 0
each float _OnPlane = 0
each float _Opacity = 1
each vec4 _Color = 1 .22 .16 1

vec4 Paint() {
  vec2 p = uv - .5;
  vec2 rim = (.5 - abs(p)) * (_OnPlane > .5 ? scale.xz : scale.xy);  // to the nearest edges, in world units
  float edge = _Round > .5 ? (.5 - length(p)) * scale.x : min(rim.x, rim.y);
  if (_Slice > 0.) edge = min(edge, (p.y * sin(radians(_Slice)) - abs(p.x) * cos(radians(_Slice))) * scale.x);
  float soft = fwidth(edge) + 1e-4;
  float filled = _Round > .5 ? step(length(p) * 2., _FillAmount) : step(uv.y, _FillAmount);
  float border = 1. - smoothstep(.08, .08 + soft, edge);
  float alpha = mix(mix(.22, .55, filled), .95, border) * smoothstep(0., soft, edge);
  return vec4(_Color.rgb * mix(1., 1.25, border), min(alpha * _Opacity, 1.) * _Color.a);
}
)glsl"
