/// The light and the air that everything stands in.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Surroundings {
  Vec3 towardSun = glm::normalize(Vec3(-0.50f, 0.80f, -0.38f));
  float sunStrength = 0.82f;
  Color sun{1.12f, 1, 0.78f};
  Color sky{0.56f, 0.70f, 1};         // from above
  Color ground{0.50f, 0.40f, 0.34f};  // back from below
  Color fog{0.66f, 0.88f, 0.95f, 0.85f};
  float fogBegin = 59, fogLength = 68;
  /// Feet are cool and dark, heads warm and bright: from where to where.
  float shadeBottom = 0, shadeTop = 1.5f;
};
Surroundings& CurrentSurroundings();

}  // namespace Engine
