#pragma once
#include "game/battle/loot/flying_loot.h"

namespace Varnholt {

ENUM(ResourceType, EXP, COIN, WOOD, SOUL, HP, SPEED, REFRESH, ATTACK_SPEED, MAGNET, SHIELD, NOTHING)

/// An orb of experience, a coin or the like: bounces out of whoever dropped it, and can be picked up once it lies.
class ResourceOrbController : public FlyingLoot {
public:
  ResourceType resourceType = ResourceType::EXP;
  float val = 0;  // what it is worth

  /// It stays hidden until it is thrown. `onComplete` grants its value.
  void Init(ResourceType type, float value, std::function<void(ResourceOrbController&)> onComplete);
  /// Throws it out after `delay` seconds.
  void StartMove(float spawnRadius, float highestPosY, float delay = 0);
  void Follow(Node& collector, std::function<void()> onArrival = {});
  /// Faster, and wherever it is.
  void FollowEndGame(Node& collector);

  void OnFrame() override;

private:
  void Bounce();
  void ShowVisual(bool isShown);
  void Arrive() override;

  Map<ResourceType, Ref<Node>> resourceVisuals;
  int bounceCount = 5;
  float bounceDamping = 0.5f;                                // each bounce to the one before
  float bounceDuration = 0.25f, timeToEnableCollect = 0.5f;  // seconds
  FIELDS(ResourceOrbController, resourceType, resourceVisuals, bounceCount, bounceDamping, bounceDuration,
         timeToEnableCollect)

  std::function<void(ResourceOrbController&)> onComplete;
  std::function<void()> onArrival;
  struct Throw {
    Vec3 from, to;
    float height, age;
  };
  std::optional<Throw> thrown;
};

}  // namespace Varnholt
