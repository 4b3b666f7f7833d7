R"glsl(
// Light that lies on everything behind it: beams, halos, flashes.
blend add
faces both
order 5

vec4 Paint() { return TextureColor(); }
)glsl"
