#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Particles;
class SphereCollider;
}  // namespace Engine

namespace Varnholt {

class TriggerChecker;

/// A hero's reach for loot: a near one for items, a wide one for orbs.
class HeroCollectItem : public Component {
public:
  /// The radius of the wide one.
  void SetData(float range);
  /// Of the radius that was set, so several don't add up.
  void IncreaseRange(float multiplier);
  void SetBigRangeWhenVictory();

  void OnStart() override;

private:
  void ReachAgain();
  void CatchItem(Collider& other);
  void CatchOrb(Collider& other);
  SphereCollider& Reach() const;

  Ref<TriggerChecker> triggerBattleItems, triggerOthers;
  Ref<Particles> vfxCollected, vfxCoinCollected, vfxWoodCollected, vfxSoulCollected;
  FIELDS(HeroCollectItem, triggerBattleItems, triggerOthers, vfxCollected, vfxCoinCollected, vfxWoodCollected,
         vfxSoulCollected)

  float currRange = 0;
};

}  // namespace Varnholt
