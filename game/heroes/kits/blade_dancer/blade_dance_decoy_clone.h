#pragma once
#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

class BladeDancerController;

/// A likeness of the blade dancer that never evades. Again and again it makes all monsters near it go for it.
class BladeDanceDecoyClone : public BaseCharacterController {
public:
  void SetDataHp(float hp, BladeDancerController& hero);

  void OnPlayerDie(DeathType deathType) override { Dead(deathType); }
  /// It falls in one way only, and is gone after that.
  void Dead(DeathType deathType = DeathType::Normal) override;
  void HideOnDead() override { Destroy(node); }
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  float GetEvasionRate() override { return 0; }
  void CallEndGame() { Dead(); }

  void OnStart() override;

private:
  void FistForceTarget();
  Routine Show();
  template <class Kind>
  std::vector<Ref<Kind>> Near() const;

  LayerMask layerEnemy;
  float rangeActive = 0;  // metres
  float timeTaunt = 5;    // seconds
  FIELDS(BladeDanceDecoyClone, layerEnemy, rangeActive, timeTaunt)
  METHODS(BladeDanceDecoyClone, FistForceTarget)

  Ref<BladeDancerController> bladeDancerController;
};

}  // namespace Varnholt
