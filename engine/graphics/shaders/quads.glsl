R"glsl(
layout(location = 0) in vec3 at;
layout(location = 1) in vec2 side;
layout(location = 2) in vec3 along;
layout(location = 3) in vec2 vertexUv;
layout(location = 4) in vec4 vertexColor;
out vec2 uv;
out vec4 tint;

void main() {
  uv = vertexUv;
  tint = vertexColor;
  vec3 place = at;
  if (dot(along, along) > .5)
    place += normalize(cross(along, mix(-cross(rightward.xyz, upward.xyz), eye.xyz - at, eye.w)) + 1e-9) * side.x;
  else
    place += rightward.xyz * side.x + upward.xyz * side.y;
  gl_Position = toClip * vec4(place, 1);
}
)glsl"
