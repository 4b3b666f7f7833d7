/*
 * Holds one guard for timeGuard seconds, then lets the King go idle or answer with a heavy strike.
 * The roll is not made in UseSkill: the caller asks IsBlockThisTurn first.
 */
#include "game/bosses/skeleton_king/skeleton_king_sword_guard.h"

#include "engine/random/random.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"

namespace Varnholt {

constexpr float blockTextSize = 3;

void SkeletonKingSwordGuard::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  UnLock();
}

bool SkeletonKingSwordGuard::IsBlockThisTurn() const { return engineRandom.Chance(rateBlock); }

void SkeletonKingSwordGuard::UseSkill() {
  if (monster->IsBusy()) return;
  FaceTarget();
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(Guard());
}

Routine SkeletonKingSwordGuard::Guard() {
  isPlayingDefendAnim = true;
  // Counts guards, not hits, since hits on a raised guard start no new one. With a limit of 3, the
  // guards that bring the count to 1 and 2 end in idle; the third resets it to 0 and strikes.
  ++numBlocked;
  Show(shieldVFX, true);
  KingOf(*this).AnimatorControl().PlaySwordGuard();
  BattleTextSpawner::SpawnBlockTxt(node->Position(), blockTextSize);
  co_await Seconds(timeGuard);
  EndSwordGuard();
}

void SkeletonKingSwordGuard::EndSwordGuard() {
  PutAway();
  KingOf(*this).AnimatorControl().PlaySwordGuardEnd();
  if (numBlocked < Max_num_Blocked) return ReturnIdleAfterSkill();
  numBlocked = 0;
  FaceTarget();
  heavyStrikeSkill->UseSkill();
}

// Leaves numBlocked alone, so a guard cut short still counts towards the answer.
void SkeletonKingSwordGuard::PutAway() {
  isPlayingDefendAnim = false;
  Show(shieldVFX, false);
}

void SkeletonKingSwordGuard::ResetForReuse() {
  BaseSimpleMonsterSkill::ResetForReuse();
  isPlayingDefendAnim = false;
  numBlocked = 0;
}

}  // namespace Varnholt
