/*
 * Adds a retreat to the boss's states and carries out the leap that ends its own explosion.
 * KaBoneKaBoomAttack calls JumpToNewPos, and the landing calls OnJumpDone, which gives movement
 * back and ends the skill in use. BreakOffJump serves a skill that is put away in mid-leap.
 */
#include "game/bosses/kabone/ka_bone_boss.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/kabone/ka_bone_summon.h"
#include "game/bosses/kabone/kaboom_boss_animator_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/boss_states.h"
#include "game/pve/defence/defender_mode_manager.h"

namespace Varnholt {

constexpr int landingTries = 30;
constexpr float landingGroundWithin = 0.5f;

KaboomBossAnimatorController& KaBoneBoss::GetKaboomBossAnimatorController() const {
  return static_cast<KaboomBossAnimatorController&>(*characterVisual->animatorControl);
}

void KaBoneBoss::InitState() {
  KaBoooneMonster::InitState();
  Adopt(retreatState);
}

// Asking has an effect: a "no" also sends the boss into its retreat.
bool KaBoneBoss::HasSkillReady() {
  if (BattleController::IsMode(BattleMode::Defender) && DefenderModeManager::Exists()) return true;
  if (monsterSkillManager->GetSkillReady()) return true;
  ChangeState(retreatState.Get());
  return false;
}

void KaBoneBoss::Dead(DeathType deathType) {
  if (isDead) return;
  KaBoooneMonster::Dead(deathType);
  kaBoneSummonSkill->KillAllSummonedMonsters();
}

// ---- its leap

void KaBoneBoss::JumpToNewPos(float radius) {
  const Vec3 target = HasTarget() ? TargetAttack()->Position() : Position();
  // Takes the first random point around the target that has ground within 0.5 of it. After 30
  // misses it finishes without a leap, since the skill would otherwise wait for a landing that
  // never comes.
  for (int i = 0; i < landingTries; ++i) {
    const Vec2 aside = engineRandom.InDisc() * radius;
    if (const auto ground = NearestGround(target + Vec3(aside.x, 0, aside.y), landingGroundWithin))
      return Jump(*ground, false, [this] { OnJumpDone(); });
  }
  OnJumpDone();
}

void KaBoneBoss::BreakOffJump() {
  if (!jumpController || !jumpController->IsUnderWay()) return;
  jumpController->Abandon();
  StepOntoGround();
}

void KaBoneBoss::OnJumpDone() {
  ReleaseMovement();
  ResetNormalAttackCooldown();
  if (skillInUse) skillInUse->ReturnIdleAfterSkill();
}

}  // namespace Varnholt
