#pragma once
#include "engine/scenes/component.h"
#include "engine/ui/draw.h"
#include "game/core/names.h"

namespace Varnholt {

/// How large floating texts are, and in which colours.
class DamageTextSizeCalculator : public Component {
public:
  Paint healingColorPreset, missColorPreset, blockColorPreset, breakColorPreset, playerHitColorPreset;

  /// Grows with the number of digits.
  float CalculateSize(float damage) const;
  const Paint& GetColorPreset(bool isSkillDamage, bool isCrit) const;

private:
  float minSize = 0.8f, maxSize = 2, baseSize = 1;
  int logaritValue = 10;
  Paint normalDmgColorPreset, skillDmgColorPreset, critDmgColorPreset;
  FIELDS(DamageTextSizeCalculator, minSize, maxSize, baseSize, logaritValue, normalDmgColorPreset, skillDmgColorPreset,
         critDmgColorPreset, healingColorPreset, missColorPreset, blockColorPreset, breakColorPreset,
         playerHitColorPreset)
};

}  // namespace Varnholt
