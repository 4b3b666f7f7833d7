/*
 * Turns points of the world into pixels and back, and tells what lies in view. Update derives the
 * matrices and the six planes from the public fields; ToScreen and Sees work from these, while
 * ToWorld, ToRay and Share read the fields themselves, so the two groups disagree until Update has
 * run.
 */
#include "engine/graphics/view.h"

#include <glm/ext/matrix_clip_space.hpp>

namespace Engine {

void View::Update() {
  Quat back = glm::conjugate(turn);
  toEye = glm::mat4_cast(back) * glm::translate(Mat4(1), -eye);
  float wide = pixels.x / std::max(pixels.y, 1.0f);
  toClip = (isFlat ? glm::orthoLH_NO(-halfHeight * wide, halfHeight * wide, -halfHeight, halfHeight, near, far)
                   : glm::perspectiveLH_NO(angle * toRadians, wide, near, far)) *
           toEye;
  // In clip space a point is inside where -w <= x <= w, and the same for y and z. Each row added
  // to or taken from the last one gives such a plane, scaled so that it measures real distances.
  Mat4 rows = glm::transpose(toClip);
  for (size_t i = 0; i < 6; ++i) {
    Vec4 plane = rows[3] + rows[int(i / 2)] * (i % 2 ? -1.0f : 1.0f);
    sides[i] = plane / glm::length(Vec3(plane));
  }
}

Vec3 View::ToScreen(Vec3 point) const {
  float distance = (toEye * Vec4(point, 1)).z;
  Vec4 clip = toClip * Vec4(point, 1);
  // Keeps a point level with the eye from dividing by zero.
  float w = isFlat ? 1 : std::abs(clip.w) > 1e-6f ? clip.w : 1e-6f;
  return {(clip.x / w * 0.5f + 0.5f) * pixels.x, (clip.y / w * 0.5f + 0.5f) * pixels.y, distance};
}

Vec3 View::ToWorld(Vec2 pixel, float distance) const {
  Vec2 side = (pixel / pixels * 2.0f - 1.0f) * Vec2(pixels.x / std::max(pixels.y, 1.0f), 1);
  side *= isFlat ? halfHeight : std::tan(angle * toRadians / 2) * distance;
  return eye + turn * Vec3(side, distance);
}

Ray View::ToRay(Vec2 pixel) const {
  Vec3 origin = ToWorld(pixel, near);
  return {origin, isFlat ? turn * forward : glm::normalize(origin - eye)};
}

bool View::Sees(const Bounds& bounds) const {
  Vec3 center = bounds.Center(), half = bounds.Size() * 0.5f;
  // The box is out once its corner farthest along a plane's normal is still behind that plane. A
  // box near a corner of the view may pass without being visible.
  for (const Vec4& side : sides)
    if (glm::dot(Vec3(side), center) + side.w < -glm::dot(glm::abs(Vec3(side)), half)) return false;
  return true;
}

float View::Share(Vec3 place, float size) const {
  if (isFlat) return size / (2 * halfHeight);
  return size / (2 * std::max(glm::distance(place, eye), near) * std::tan(angle * toRadians / 2));
}

}  // namespace Engine
