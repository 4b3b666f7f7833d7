R"glsl(
// A picture in the world as it is, without light.
blend alpha
faces both

vec4 Paint() { return TextureColor(); }
)glsl"
