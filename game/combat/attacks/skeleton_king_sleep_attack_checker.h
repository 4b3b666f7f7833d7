#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class GriffinController;

/// The zone before a sleeping boss: goes inactive when an enemy walks in during the battle.
class SkeletonKingSleepAttackChecker : public Component {
public:
  void OnWake() override { Get<Collider>()->SetEnabled(false); }
  void OnStart() override { StartRoutine(WatchWhenPlaying()); }
  void OnContactEnter(Collider& other) override;

  Ref<GriffinController> bossController;

private:
  Routine WatchWhenPlaying();

  FIELDS(SkeletonKingSleepAttackChecker, bossController)
};

}  // namespace Varnholt
