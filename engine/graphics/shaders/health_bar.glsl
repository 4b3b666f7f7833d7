R"glsl(
// How much is left, a paler part that follows slowly, and the same for a shield above it.
blend alpha
order 20
each float _Progress = 1
each float _WhiteProgress = 0
each float _ShieldProgress = 0
each float _ShieldWhiteProgress = 0
each vec4 _Color = .36 .80 .30 1
uniform vec4 _BackColor = .11 .14 .25 .92
uniform vec4 _ShieldColor = .45 .80 1 1

float Rounded(vec2 p, vec2 half_, float round_) {
  vec2 q = abs(p) - half_ + round_;
  return length(max(q, 0.)) + min(max(q.x, q.y), 0.) - round_;
}
vec4 Filled(vec4 back, vec3 color, float amount, float white, float x, float y) {
  float soft = fwidth(x);
  vec4 shown = mix(back, vec4(1, .95, .80, 1), 1. - smoothstep(white - soft, white + soft, x));
  color *= mix(.78, 1.22, y);
  return mix(shown, vec4(color, 1), 1. - smoothstep(amount - soft, amount + soft, x));
}

vec4 Paint() {
  vec2 size = vec2(scale.x / max(scale.y, 1e-4), 1.);  // its height is one
  vec2 p = (uv - .5) * size;
  float soft = fwidth(p.y) + 1e-4;
  float outside = Rounded(p, size * .5, .42), inside = Rounded(p, size * .5 - .16, .3);
  float x = clamp((p.x + size.x * .5 - .16) / (size.x - .32), 0., 1.), y = clamp(uv.y * 1.4 - .2, 0., 1.);
  vec4 bar = Filled(_BackColor, _Color.rgb, _Progress, _WhiteProgress, x, y);
  float shield = max(_ShieldProgress, _ShieldWhiteProgress);
  if (shield > 0. && uv.y > .56) bar = Filled(bar, _ShieldColor.rgb, _ShieldProgress, _ShieldWhiteProgress, x, y);
  vec4 color = mix(_BackColor, bar, 1. - smoothstep(-soft, soft, inside));
  return vec4(color.rgb, color.a * _Color.a * (1. - smoothstep(-soft, soft, outside)));
}
)glsl"
