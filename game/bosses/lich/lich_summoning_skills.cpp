/*
 * Decides how many minions a lich calls, which kinds, and when he may call again. The blinking
 * variant starts the blink at once and the summoning a little later, in a routine of its own.
 */
#include "game/bosses/lich/lich_summoning_skills.h"

#include "game/battle/battle_controller.h"
#include "game/monsters/lich.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void LichSumonMinionSkill::Configure(const Value& params) {
  BaseSummonSkill::Configure(params);
  numSummon = SkillConfigExtensions::NumSummon(params);
}

void LichSumonMinionSkill::SetData(const SkillData& data) {
  BaseSummonSkill::SetData(data);
  summonMonsterIds = data.unitSpawnIds;
}

bool LichSumonMinionSkill::IsSkillReady() const {
  const auto lives = [](const Ref<BaseMonster>& minion) { return minion && !minion->IsDead(); };
  // Empty references and dead minions do not count, and an empty list passes, so the first call
  // waits only for the cooldown.
  return cooldownCounter <= 0 && std::ranges::none_of(listSpawn, lives);
}

// ---- with a blink

void LichGreaterBlinkSumon::OnWake() {
  LichSumonMinionSkill::OnWake();
  lich = node->GetInParents<Lich>();
}

void LichGreaterBlinkSumon::Configure(const Value& params) {
  LichSumonMinionSkill::Configure(params);
  canSpamSumon = SkillConfigExtensions::CanSpam(params);
}

void LichGreaterBlinkSumon::UseSkill() {
  // Names the simple skill directly, passing over the summoning classes between; the minions come
  // from Call, and not at all in Defender mode.
  BaseSimpleMonsterSkill::UseSkill();
  lich->SumonBlink();
  if (!isOnlyBlink && !BattleController::IsMode(BattleMode::Defender)) StartRoutine(Call());
}

Routine LichGreaterBlinkSumon::Call() {
  co_await Seconds(timeSummonFrame);
  SummonOneKind();
}

}  // namespace Varnholt
