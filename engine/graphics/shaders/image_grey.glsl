R"glsl(
// A picture of the interface without its colours.
paints image
blend alpha
uniform sampler2D _MainTex = white

vec4 Paint() {
  vec4 color = texture(_MainTex, uv) * tint;
  return vec4(vec3(dot(color.rgb, vec3(.3, .59, .11))), color.a);
}
)glsl"
