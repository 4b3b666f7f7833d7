#pragma once
#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

/// A hero's normal attack: shows where it lands, and knows whether a card made it the signature one.
class HeroAttackLogic : public CharacterAttackLogic {
public:
  Ref<Node> impactVfxPrefab, critImpactVfxPrefab;
  bool hasUnlockedSignatureAttack = false;

  void ShowImpactVFX(Vec3 position, bool isCrit) override;

protected:
  void OnUpdateTargetAttack(IDamageable* newTarget) override;

private:
  FIELDS(HeroAttackLogic, impactVfxPrefab, critImpactVfxPrefab)
};

}  // namespace Varnholt
