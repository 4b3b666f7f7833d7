#pragma once
#include "game/battle/loot/flying_loot.h"
#include "game/battle/loot/resource_type.h"

namespace Engine {
class Figure;
class FigureModel;
}  // namespace Engine

namespace Varnholt {

/// An orb of experience, a coin or the like: bounces out of whoever dropped it, and can be picked up once it lies.
class ResourceOrbController : public FlyingLoot {
public:
  ResourceType resourceType = ResourceType::EXP;
  float val = 0;  // what it is worth

  /// It stays hidden until it is thrown. `onComplete` grants its value.
  void Init(ResourceType type, float value, std::function<void(ResourceOrbController&)> onComplete);
  /// Throws it out after `delay` seconds, unless it is on its way to somebody.
  void StartMove(float spawnRadius, float highestPosY, float delay = 0);
  void Follow(Node& collector) override;
  void Follow(Node& collector, std::function<void()> onArrival);
  void ShowVisual();
  void HideVisual();

private:
  void SetVisual();
  void Fall(float part) override;
  void Arrive() override;

  Ref<Figure> figure;
  Map<ResourceType, Ref<FigureModel>> resourceVisuals;
  int bounceCount = 5;
  float bounceDamping = 0.5f;    // each bounce to the one before
  float bounceDuration = 0.25f;  // seconds
  FIELDS(ResourceOrbController, figure, resourceVisuals, bounceCount, bounceDamping, bounceDuration)

  std::function<void(ResourceOrbController&)> onComplete;
  std::function<void()> onArrival;
  Vec3 thrownFrom{0}, landing{0};
  float height = 0;  // of the first bounce
};

}  // namespace Varnholt
