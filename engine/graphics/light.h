/// The light and the air that everything stands in.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

/// The sun: shines along the z axis of its object. While it is off, only the sky gives light.
class DirectionalLight : public Component {
public:
  float intensity = 1;
  Color color{1.12f, 1, 0.78f};
  FIELDS(DirectionalLight, intensity, color)

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
};

/// Where none is on, it is a clear day.
class Atmosphere : public Component {
public:
  Color sky{0.56f, 0.70f, 1};         // from above
  Color ground{0.50f, 0.40f, 0.34f};  // back from below
  Color fog{0.66f, 0.88f, 0.95f, 0.85f};
  float fogBegin = 59, fogLength = 68;
  Color sunTint;  // what it lets through of the sun
  FIELDS(Atmosphere, sky, ground, fog, fogBegin, fogLength, sunTint)

  void OnEnable() override;
  void OnDisable() override;
};

/// What the two say at this moment.
struct Surroundings {
  Vec3 towardSun = glm::normalize(Vec3(-0.50f, 0.80f, -0.38f));
  float sunlight = 1;
  Color sun{1.12f, 1, 0.78f};
  Color sky{0.56f, 0.70f, 1};
  Color ground{0.50f, 0.40f, 0.34f};
  Color fog{0.66f, 0.88f, 0.95f, 0.85f};
  float fogBegin = 59, fogLength = 68;
};
Surroundings CurrentSurroundings();

}  // namespace Engine
