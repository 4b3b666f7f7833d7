/*
 * Sizes a text by the logarithm of its damage: with base 10 and baseSize 1, 100 gives 2, before
 * the clamp to the bounds.
 */
#include "game/battle/numbers/damage_text_size_calculator.h"

namespace Varnholt {

float DamageTextSizeCalculator::CalculateSize(float damage) const {
  if (damage <= 1) return minSize;
  return std::clamp(baseSize * float(std::log(double(damage)) / std::log(double(logaritValue))), minSize, maxSize);
}

const Paint& DamageTextSizeCalculator::GetColorPreset(bool isSkillDamage, bool isCrit) const {
  return isCrit ? critDmgColorPreset : isSkillDamage ? skillDmgColorPreset : normalDmgColorPreset;
}

}  // namespace Varnholt
