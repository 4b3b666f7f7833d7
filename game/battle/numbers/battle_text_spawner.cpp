/*
 * Shows damage, healing and short words over the battlefield. The static calls go to the one
 * instance, take a text from its pool and give it a colour from the calculator, which also sets
 * the size of numbers. The words are translated beforehand and again whenever the language
 * changes, so spawning one needs no lookup.
 */
#include "game/battle/numbers/battle_text_spawner.h"

#include "engine/graphics/textures/texture.h"
#include "game/battle/numbers/damage_text_effect.h"
#include "game/battle/numbers/damage_text_size_calculator.h"
#include "game/battle/numbers/effect_pool.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"

namespace Varnholt {

void BattleTextSpawner::OnWake() {
  FastSingleton::OnWake();
  if (critIcon) critIcon->texture->Prepare();
  // Without a localization manager the English words from the header stay.
  if (!LocalizationManager::instance) return;
  LocalizationManager::instance->onLanguageChange.Add(this, &BattleTextSpawner::Translate);
  // The event only tells of later changes, so the current language is fetched here.
  Translate();
}

void BattleTextSpawner::Translate() {
  miss = Localized("BATTLE_MISS");
  block = Localized("BATTLE_BLOCK");
  broken = Localized("BATTLE_BREAK");
}

void BattleTextSpawner::SpawnDamageTxt(Vec3 position, int damage, bool isSkillDamage, bool isCrit, float objectSize) {
  // The player's setting counts only if the core data exists; without it the numbers are shown.
  if (!instance || damage == 0 || (CoreData::Exists() && !CoreData::Instance()->globalData.enableDmgText)) return;
  const DamageTextSizeCalculator& looks = *instance->calculator;
  DamageTextEffect& text = instance->attackDamagePool->Spawn(position, objectSize);
  text.isPlain = !isCrit;
  text.SetInfo(damage, looks.GetColorPreset(isSkillDamage, isCrit), looks.CalculateSize(float(damage)), false, isCrit);
}

// Neither the setting nor a damage of 0 holds this number back, unlike SpawnDamageTxt.
void BattleTextSpawner::SpawnPlayerHitTxt(Vec3 position, int damage, float objectSize) {
  if (!instance) return;
  const DamageTextSizeCalculator& looks = *instance->calculator;
  DamageTextEffect& text = instance->attackDamagePool->Spawn(position, objectSize);
  text.isPlain = true;
  text.SetInfo(damage, looks.playerHitColorPreset, looks.CalculateSize(float(damage)), false, false);
}

void BattleTextSpawner::SpawnHealingTxt(Vec3 position, int amount, float objectSize) {
  if (!instance) return;
  const DamageTextSizeCalculator& looks = *instance->calculator;
  instance->attackDamagePool->Spawn(position, objectSize)
      .SetInfo(amount, looks.healingColorPreset, looks.CalculateSize(float(amount)), true, false);
}

// Works on the members directly, so callers check the instance first. They also read the word and
// its colour from it, which is why that check has to come before the arguments.
void BattleTextSpawner::SpawnWord(Vec3 position, float objectSize, const std::string& word, const Paint& preset) {
  DamageTextEffect& text = attackDamagePool->Spawn(position, objectSize);
  text.isPlain = true;
  text.SetInfo(word, preset);
}

void BattleTextSpawner::SpawnMissTxt(Vec3 position, float objectSize) {
  if (instance) instance->SpawnWord(position, objectSize, instance->miss, instance->calculator->missColorPreset);
}

void BattleTextSpawner::SpawnBlockTxt(Vec3 position, float objectSize) {
  if (instance) instance->SpawnWord(position, objectSize, instance->block, instance->calculator->blockColorPreset);
}

void BattleTextSpawner::SpawnBreakTxt(Vec3 position, float objectSize) {
  if (instance) instance->SpawnWord(position, objectSize, instance->broken, instance->calculator->breakColorPreset);
}

void BattleTextSpawner::SpawnNeutralCardText(Vec3 position, std::string_view text, float objectSize) {
  if (!instance) return;
  // The view is turned into a string first because the plus sign is joined to it. The colour is
  // the one used for healing.
  instance->attackDamagePool->Spawn(position, objectSize)
      .SetInfo(std::string(text) + "+", instance->calculator->healingColorPreset);
}

}  // namespace Varnholt
