R"glsl(
// A soft round shadow that lies flat on the ground, where real ones cost too much.
blend alpha
order -20
each float _Opacity = .42

vec4 Paint() {
  float left = clamp(1. - length(uv - .5) * 2., 0., 1.);
  return vec4(.05, .10, .22, smoothstep(0., .6, left) * _Opacity);
}
)glsl"
