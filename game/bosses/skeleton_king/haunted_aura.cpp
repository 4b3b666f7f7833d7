/*
 * Buffs the king and the monsters near him, all for timeHauntedAura seconds. EnterSkillPhase hands
 * that time to each buff and plans EndBuff for the same moment. Until then isBuffing holds back
 * both the cooldown and another use; EndBuff clears it and starts the cooldown anew.
 */
#include "game/bosses/skeleton_king/haunted_aura.h"

#include "engine/physics/physics.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/reactions/monster_buff_component.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void HauntedAura::Configure(const Value& params) {
  Base4PhaseSkeletonKingMonsterSkill::Configure(params);
  // Capped at 1, the whole of the damage: a configured 1.5 becomes 1.
  buffHealthAmount = std::min(SkillConfigExtensions::Float(params, "reduceDmgAmount", buffHealthAmount), 1.0f);
  buffSpeedAmount = SkillConfigExtensions::Float(params, "buffSpeedAmount", buffSpeedAmount);
  timeHauntedAura = SkillConfigExtensions::Float(params, "timeBuff", timeHauntedAura);
}

void HauntedAura::EnterSkillPhase() {
  Base4PhaseSkeletonKingMonsterSkill::EnterSkillPhase();
  isBuffing = true;
  Show(buffVFX, true);
  Show(buffLoopVFX, true);
  monster->characterHeath->Buff(buffHealthAmount, timeHauntedAura);
  monster->characterMovementController->Buff(buffSpeedAmount, timeHauntedAura);
  if (SoundManager::instance) SoundManager::instance->PlayDarkSummon();
  SkeletonKing().AnimatorControl().SetTrigger("Roar");
  BuffAllNearByBone();
  After("EndBuff", timeHauntedAura);
}

void HauntedAura::BuffAllNearByBone() const {
  // The sphere is centred on the king, so it can find him too; he is left out, having had his buff
  // already.
  for (Collider* near : OverlapSphere(node->Position(), radius, enemyLayer))
    if (auto* buffed = near->Get<MonsterBuffComponent>(); buffed && near->node != monster->node)
      buffed->UseHauntedAura(buffSpeedAmount, timeHauntedAura);
}

void HauntedAura::EndBuff() {
  // PutAway calls this early as well; the call still pending would reset the cooldown a second
  // time.
  CancelCalls("EndBuff");
  isBuffing = false;
  Show(buffLoopVFX, false);
  ResetCooldown();
}

void HauntedAura::PutAway() {
  Base4PhaseSkeletonKingMonsterSkill::PutAway();
  Show(buffVFX, false);
  // Takes back a health buff that hasn't run out. It has to come before EndBuff, which clears
  // isBuffing.
  if (isBuffing) monster->characterHeath->EndBuff();
  EndBuff();
}

}  // namespace Varnholt
