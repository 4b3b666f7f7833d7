R"glsl(
// A picture that lies on the ground and takes its light.
blend alpha
order -30

vec4 Paint() {
  vec4 color = TextureColor();
  return vec4(Finish(Light(color.rgb, normalize(normal), 0., Sunlit())), color.a);
}
)glsl"
