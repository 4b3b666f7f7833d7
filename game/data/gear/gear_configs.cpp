/*
 * Supplies the gear coefficients that are fixed in code and answers lookups in the gear table: a
 * buff's value by rarity, a set's effect, and its piece for a slot.
 */
#include "game/data/gear/gear_configs.h"

#include "game/combat/attacks/skill_effect.h"
#include "game/data/profile/profile_records.h"

namespace Varnholt {

GamePowerFormular GearPowerCoefficients() {
  GamePowerFormular formular;
  formular.levelCoefficient = 1.05f;
  formular.commonCoefficient = 1;
  formular.rareCoefficient = 1.4f;
  formular.epicCoefficient = 1.8f;
  formular.legendaryCoefficient = 2.2f;
  return formular;
}

GearCostPowerFormular GearCostCoefficients() {
  GearCostPowerFormular formular;
  formular.target = FormularTarget::Equipment;
  formular.levelCoefficient = formular.commonCoefficient = 1;
  formular.rareCoefficient = 1.1f;
  formular.epicCoefficient = 1.2f;
  formular.legendaryCoefficient = 1.3f;
  formular.awakeningCoefficient = 2.6f;
  return formular;
}

float GearBuffModel::GetBuffRarity(GameRarity rarity) const {
  const float* value = OfRarity(rarity, commonValue, rareValue, epicValue, legendaryValue, mythicValue);
  // A rarity for which OfRarity finds no value gives 0.
  return value ? *value : 0;
}

// Goes from the set through buffId to the buff; an unknown set, one without buffId, or an id that
// no buff has gives null. The pointer leads into gearBuffs and lasts only until that list is
// changed.
const GearBuffModel* GearConfig::EffectOfSet(int gearSetId) const {
  const auto set = std::ranges::find(gearSet, gearSetId, &GearSetModel::id);
  if (set == gearSet.end() || !set->buffId) return nullptr;
  const auto buff = std::ranges::find(gearBuffs, *set->buffId, &GearBuffModel::id);
  return buff == gearBuffs.end() ? nullptr : &*buff;
}

// The first match in table order wins.
const GearModel* GearConfig::PieceOfSet(int gearSetId, GearType slot) const {
  const auto piece = std::ranges::find_if(
      gears, [&](const GearModel& model) { return model.gearSetId == gearSetId && model.slot == slot; });
  return piece == gears.end() ? nullptr : &*piece;
}

}  // namespace Varnholt
