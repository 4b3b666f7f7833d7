/*
 * Calls the King's minions, after a move if a movement skill is assigned and at once if not. The
 * cooldown runs only while he is awake. Minions can also be dismissed, which destroys them and
 * tells the battle controller.
 */
#include "game/bosses/skeleton_king/skeleton_king_summon.h"

#include "game/battle/battle_controller.h"
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/monsters/skills/base_movement_skill.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void SkeletonKingSummon::Configure(const Value& params) {
  BaseSummonSkill::Configure(params);
  numSummon = SkillConfigExtensions::NumSummon(params);
}

bool SkeletonKingSummon::CoolsDown() const { return IsKingAwake(*this) && BaseSummonSkill::CoolsDown(); }

void SkeletonKingSummon::UseSkill() {
  if (!skeletonKingMovementSkill) return Call();
  ResetCooldown();  // also when he finds nowhere to go
  // Set before the move starts, so the call follows however soon the move ends.
  skeletonKingMovementSkill->SetOnSkillDone([this] { Call(); });
  skeletonKingMovementSkill->UseSkill();
}

void SkeletonKingSummon::Call() {
  BaseSummonSkill::UseSkill();
  Show(buffVFX, true);
}

void SkeletonKingSummon::KillAllSummonedMonster() {
  for (const Ref<BaseMonster>& minion : ReleaseMinions()) {
    BaseMonster& leaving = *minion;
    Destroy(leaving.node);
    if (BattleController::instance) BattleController::instance->KillMonster(leaving);
  }
}

// The move is broken off first, since its end would call new minions. The dismissal comes last and
// so catches those already called.
void SkeletonKingSummon::ForceCancelSkill() {
  if (skeletonKingMovementSkill) skeletonKingMovementSkill->BreakOff();
  BreakOff();
  KillAllSummonedMonster();
}

}  // namespace Varnholt
