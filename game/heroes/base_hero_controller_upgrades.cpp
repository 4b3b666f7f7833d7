// What cards, gear and relics add to a hero's stats during a battle.
#include "engine/format/number.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/core/texts/localization_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/hero_collect_item.h"

namespace Varnholt {

// Raises a hero's stats in battle and, if asked, shows the gain as text above the hero. Most
// methods hand the value to the stats controller or the attack logic and then call ShowCardText
// with a localization key. Maximum health takes a longer way: both overloads meet in SetMaxHP,
// which scales the current health along with it. Cooldown reduction depends on whether Init has
// finished.
void BaseHeroController::ShowCardText(const char* key) {
  BattleTextSpawner::SpawnNeutralCardText(GetDmgTxtSpawnYPosition(), Localized(key), objectDimensionInfo.size);
}

void BaseHeroController::IncreaseAtkSpeed(float percentBuff, bool isShowEff) {
  characterAttackLogic->IncreaseAtkSpeed(percentBuff);
  if (isShowEff) ShowCardText("BUFF_AttackSpeed");
}

void BaseHeroController::IncreaseAtkDamage(float percentBuff, bool isShowEff) {
  characterStasController->BuffAtkDmgByBaseDmg(percentBuff);
  if (isShowEff) ShowCardText("BUFF_Attack");
}

void BaseHeroController::IncreaseMoveSpd(float buffMoveSpd, bool isShowEff) {
  characterStasController->IncreaseMoveSpd(buffMoveSpd);
  if (isShowEff) ShowCardText("BUFF_MovementSpeed");
}

void BaseHeroController::SetIronFistRate(float rate, bool isShowEff) {
  characterStasController->SetIronFistRate(rate);
  if (isShowEff) ShowCardText("BUFF_Dmg");
}

void BaseHeroController::IncreaseCritDmg(float value, float maxCritDmgStack, bool isShowEff) {
  GetHeroStasController()->IncreaseCritDmg(value, maxCritDmgStack);
  if (isShowEff) ShowCardText("BUFF_CritDamage");
}

void BaseHeroController::IncreaseCritRate(float value, bool isShowEff) {
  GetHeroStasController()->IncreaseCritRate(value);
  if (isShowEff) ShowCardText("BUFF_CritChance");
}

void BaseHeroController::IncreaseBlockRate(float value, bool isShowEff) {
  characterStasController->generalConfig.blockRate += value;
  if (isShowEff) ShowCardText("BUFF_BlockRate");
}

void BaseHeroController::IncreaseBlockRate(float percentBlockAttack) {
  ShowAppearVFX();
  // The second argument selects the other overload, which does the adding; false keeps its text
  // away, as the appear effect is shown instead.
  IncreaseBlockRate(percentBlockAttack, false);
}

void BaseHeroController::IncreaseCooldownReduce(float value, bool isShowEff) {
  characterStasController->cooldownReduce += value;
  // Only the new value is passed, not the sum, or earlier reductions would be applied again.
  if (isInitialized) skillManager->DecreaseCooldownAllSkills(value);  // before that, Init takes the sum
  if (isShowEff) ShowCardText("BUFF_CooldownReduce");
}

void BaseHeroController::IncreaseEvasion(float rate, bool isFromNeutralCard, float maxRateFromNeutralCard,
                                         bool isShowEff) {
  GetHeroStasController()->IncreaseEvasion(rate, isFromNeutralCard, maxRateFromNeutralCard);
  Log(Format("Increase evasion{0}, max rate: {1}", {rate, maxRateFromNeutralCard}));
  ShowAppearVFX();
  // The appear effect comes with any source, the text only with a neutral card.
  if (isShowEff && isFromNeutralCard) ShowCardText("BUFF_Evasion");
}

void BaseHeroController::IncreaseRangeAttack(float range) {
  ShowAppearVFX();
  CharacterStasController& stats = *characterStasController;
  // The range comes as a fraction: 0.2 is passed on as a factor of 1.2.
  stats.IncreaseAtkRange(1 + range);
  // The checker has to cover the larger of the two ranges: with attack 6 and detection 5 it gets
  // 6, or targets within reach would go unnoticed. It may be the squad's checker, if
  // ChooseAttackChecker assigned that one.
  characterAttackLogic->attackChecker->Init(std::max(stats.GetAttackRange(), stats.GetDetectRange()));
}

// The argument's type decides the meaning: from a maximum of 1000, a float of 0.2 gives 1200,
// while an int of 50 goes to the overload below and gives 1050.
void BaseHeroController::IncreaseMaxHP(float rate, bool isShowEff) { SetMaxHP(maxHP * (1 + rate), isShowEff); }

void BaseHeroController::IncreaseMaxHP(int value, bool isShowEff) { SetMaxHP(maxHP + float(value), isShowEff); }

void BaseHeroController::SetMaxHP(float newMaxHP, bool isShowEff) {
  // The old maximum is a divisor below, so nothing happens until health has been set up.
  if (!characterHeath || maxHP <= 0) return;
  // Keeps the share of health: 400 of 1000 becomes 480 of 1200, and the text shows the difference
  // of 80, cut to a whole number.
  float before = characterHeath->hp, health = before * (newMaxHP / maxHP);
  maxHP = newMaxHP;
  characterHeath->SetHP(health, maxHP);
  if (isShowEff)
    BattleTextSpawner::SpawnHealingTxt(GetDmgTxtSpawnYPosition(), int(health - before), objectDimensionInfo.size);
}

void BaseHeroController::IncreaseCollectRange(float rate) {
  // A hero without a collector ignores the bonus.
  if (heroCollectItem) heroCollectItem->IncreaseRange(rate);
}

void BaseHeroController::GetExtraHealth(float rate) { characterHeath->GetShield(rate); }

void BaseHeroController::RemoveExtraHealth() { characterHeath->RemoveShield(); }

}  // namespace Varnholt
