#pragma once
#include "engine/assets/asset.h"
#include "game/combat/skill_effect.h"

namespace Varnholt {

/// What a hit does to its target besides damage.
class AttackData : public Asset {
public:
  SkillEffect effect = SkillEffect::None;
  float rateEffect = 0;         // chance, for attacks that roll it
  float knockbackDistance = 0;  // metres
  float duration = 0;
  float effectVal = 0;  // of burns and poison the damage each second, of slowness the factor on speed

private:
  FIELDS(AttackData, effect, rateEffect, knockbackDistance, duration, effectVal)
};

}  // namespace Varnholt
