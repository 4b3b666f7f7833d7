R"glsl(
// The gate for weak devices: the room behind it, framed.
blend alpha
faces both
each vec4 _Color = .55 .45 1 1
each float _Opacity = 1
uniform sampler2D _ParallaxTexture = black

vec4 Paint() {
  float far = length(uv - .5) * 2.;
  vec3 color = mix(texture(_ParallaxTexture, uv).rgb, _Color.rgb, smoothstep(.6, 1., far));
  return vec4(color, _Opacity * _Color.a * (1. - smoothstep(.92, 1., far)));
}
)glsl"
