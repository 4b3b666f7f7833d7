R"glsl(
// A gate: looks into a deep room, and swirls.
blend alpha
faces both
each vec4 _Color = .55 .45 1 1
each float _Opacity = 1
uniform sampler2D _ParallaxTexture = black

vec4 Paint() {
  vec2 p = uv - .5;
  vec3 look = place - eye.xyz;
  vec2 shift = vec2(dot(look, rightward.xyz), dot(look, upward.xyz)) / max(length(look), .01);
  float far = length(p) * 2.;
  float angle = atan(p.y, p.x) + (1. - far) * 2.5 - time.x * 1.2;
  vec3 room = texture(_ParallaxTexture, clamp(uv * .7 + .15 - shift * .15, 0., 1.)).rgb;
  float swirl = .5 + .5 * sin(angle * 3. + far * 6.);
  vec3 color = mix(room, _Color.rgb * (1. + swirl * .6), smoothstep(.35, 1., far) * .85 + swirl * .12);
  return vec4(color, _Opacity * _Color.a * (1. - smoothstep(.92, 1., far)));
}
)glsl"
