#pragma once
#include "engine/assets/asset.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseCharacterController;

/// What a hit does to its target besides damage.
class AttackData : public Asset {
public:
  SkillEffect effect = SkillEffect::None;
  float rateEffect = 0;         // chance, for attacks that roll it
  float knockbackDistance = 0;  // metres
  float duration = 0;
  float effectVal = 0;  // of burns and poison the damage each second, of slowness the factor on speed

  AttackData* Clone() const { return Engine::Clone(*this); }
  /// Whoever wants the chance rolls it before. The effects are templates, or none.
  void ApplyEffect(Node& target, BaseCharacterController& owner, Node* burnVfx, Node* slowVfx) const;
  static float GetDurationMultiplierByMonsterType(MonsterType monsterType);

private:
  FIELDS(AttackData, effect, rateEffect, knockbackDistance, duration, effectVal)
};

}  // namespace Varnholt
