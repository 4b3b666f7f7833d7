#pragma once
#include "game/buildings/base_building.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// The crystal that a squad defends: the one building that the end of a fight leaves standing.
class MainDefenderTower : public BaseBuilding {
public:
  bool CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                       bool deadKnockBack = false, DamageData damageData = {}) override;

private:
  static constexpr const char* GetHit = "getHit";

  Ref<Animator> animator;
  FIELDS(MainDefenderTower, animator)
};

}  // namespace Varnholt
