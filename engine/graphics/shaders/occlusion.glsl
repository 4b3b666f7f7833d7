R"glsl(
// In place of all others: white where an outline may be drawn, black on what wants none.
uniform float isTagged;

vec4 Paint() { return vec4(vec3(1. - isTagged), 1); }
)glsl"
