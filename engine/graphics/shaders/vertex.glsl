R"glsl(
#ifdef SCREEN
out vec2 uv;
void main() {
  vec2 corner = vec2(gl_VertexID == 1 ? 3. : -1., gl_VertexID == 2 ? 3. : -1.);
  uv = corner * .5 + .5;
  gl_Position = vec4(corner, 0, 1);
}
#elif defined(IMAGE)
uniform mat4 toPicture;
uniform vec4 box, region, imageTint;
out vec2 uv, spot;
out vec4 tint;
void main() {
  spot = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  uv = region.xy + region.zw * spot;
  tint = imageTint;
  gl_Position = toPicture * vec4(box.xy + box.zw * spot, 0, 1);
}
#else
layout(location = 0) in vec3 vertexPlace;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexColor;
// Of each thing: where the sides of its unit cube point, and its middle.
layout(location = 4) in vec3 axisX;
layout(location = 5) in vec3 axisY;
layout(location = 6) in vec3 axisZ;
layout(location = 7) in vec3 middle;

out vec3 place, normal, local, inShadow;
#ifndef PART
out vec2 uv;
flat out vec3 scale;
#endif

#ifdef LIT_AT_CORNERS
out vec4 shaded;
out vec3 sunny;
void LightCorner() {
  vec3 color = Affected(Graded(tint.rgb, place.y, look.z), effects.y, effects.z);
  color *= color;
  float shining = max(look.z, effects.x * .7);
  shaded = vec4(mix(color * Around(normal), mix(color, vec3(1), effects.x), shining), Haze(place));
  sunny = color * Sunshine(normal) * (1. - shining);
}
#endif

vec3 ToWorld(vec3 p) { return axisX * p.x + axisY * p.y + axisZ * p.z + middle; }
vec3 TurnNormal(vec3 n) {
  n /= vec3(dot(axisX, axisX), dot(axisY, axisY), dot(axisZ, axisZ)) + 1e-12;
  return normalize(axisX * n.x + axisY * n.y + axisZ * n.z);
}
#ifdef MASK_PASS
uniform vec2 lineWidth;
#endif
invariant gl_Position;

void main() {
  PASS_ON
  local = vertexPlace;
  place = ToWorld(vertexPlace);
#ifdef SHADOW_PASS
  gl_Position = toShadow * vec4(place, 1);
#else
  normal = TurnNormal(vertexNormal);
#ifndef PART
  uv = vertexUv;
  scale = vec3(length(axisX), length(axisY), length(axisZ));
#endif
  gl_Position = toClip * vec4(place, 1);
#if defined(OUTLINE_PASS) || defined(MASK_PASS)
  vec2 outward = normalize((toClip * vec4(normal, 0)).xy + 1e-6);
#endif
#ifdef OUTLINE_PASS
  gl_Position.xy += outward * pixel.zw * gl_Position.w;
  gl_Position.z += .0006 * gl_Position.w;
#elif defined(MASK_PASS)
  gl_Position.xy += outward * lineWidth * gl_Position.w;
#else
  inShadow = (toShadow * vec4(place + normal * .05, 1)).xyz * .5 + .5;
#ifdef LIT_AT_CORNERS
  LightCorner();
#endif
#endif
#endif
}
#endif
)glsl"
