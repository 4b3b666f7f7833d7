/*
 * Decides when the King thinks, guards and leaps. His base class thinks for him only while he is
 * awake, not busy and not under manual control, and each hit passes through Guards before the base
 * takes it. A second group of methods serves the first battle: they break off his skills, cut down
 * his skill list or leave him nothing but the guard. Once the tutorial is passed, he accepts no
 * change of state but death.
 */
#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/input/keys.h"
#include "game/bosses/skeleton_king/jump_attack.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_summon.h"
#include "game/bosses/skeleton_king/skeleton_king_sword_guard.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/home/first_battle/disable_jump_skill_when_low_health_in_ftue.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float kingOpensAfter = 1;  // seconds
constexpr float tutorialAttackPause = 50;
constexpr int tutorialGuards = 100;

CharacterStasConfig& SkeletonKingBossController::GeneralConfig() const {
  return characterStasController->generalConfig;
}
SkeletonKingSwordGuard* SkeletonKingBossController::GetSkeletonKingSwordGuard() const { return swordGuard.Get(); }

// ---- coming and going

void SkeletonKingBossController::OnEnable() { After("InitSkills", kingOpensAfter); }

// The guard stays locked until its own Configure or ForceActiveShieldBlockInTut unlocks it. The
// summon skips its first cooldown, so that it can open the fight.
void SkeletonKingBossController::InitSkills() {
  swordGuard->Lock();
  summonSkill->InstantReady();
}

void SkeletonKingBossController::OnStart() {
  SkeletonKingRefactor::OnStart();
  isSleeping = IsOnThrone();
  originMoveSpeed = GeneralConfig().spd;
}

void SkeletonKingBossController::InitOnSpawn(Vec3 position, Quat rotation) {
  SkeletonKingRefactor::InitOnSpawn(position, rotation);
  characterVisual->EnableRenderer();
  // Takes back what Dead switched off, skills and component alike; without it a King spawned again
  // after a death would stand idle.
  isPauseSkillCooldown = false;
  monsterSkillManager->ToggleAllSkill(true);
  SetEnabled(true);
}

void SkeletonKingBossController::Dead(DeathType deathType) {
  // A repeated call for the same death stops here, before the base class and the skills see it
  // twice.
  if (isDead) return;
  SkeletonKingRefactor::Dead(deathType);
  monsterSkillManager->DisableAllSkill();
  SetEnabled(false);
}

// ---- fighting

void SkeletonKingBossController::OnFrame() {
  // Goes through the whole of TakeDamage, guard included, and works while he sleeps too, since it
  // stands before the test below.
  if (IsDeveloperRun() && WasKeyPressed(Key::X)) TakeDamage(1, false, false, nullptr);
  if (!isSleeping && !isChanggingState && !IsBusy() && !isManualControl) SkeletonKingRefactor::OnFrame();
}

// The range of the skill that is ready, else that of the ordinary attack: with a ready skill of
// range 6 and an ordinary attack of range 2 it gives 6, and 2 once no skill is ready.
float SkeletonKingBossController::GetAttackRange() {
  const BaseSimpleMonsterSkill* skill = monsterSkillManager->GetSkillReady();
  return (skill ? *skill : *monsterNormalAttackSkill).skillData.value().rangeAttack;
}

void SkeletonKingBossController::Attack() {
  if (!isManualControl) SkeletonKingRefactor::Attack();
}

void SkeletonKingBossController::OnChangeLevel(int phase) {
  // Other phases start no leap here, and once the tutorial is passed phase 1 doesn't either.
  if (phase == 1 && !IsPastTutorial()) jumpAttackSkill->UseSkill();
}

void SkeletonKingBossController::WakeUpAttack() {
  Log("Wake up attack");
  jumpAttackSkill->UseSkill();
}

// Tells whether a hit is blocked. A guard already up covers further hits without a new roll;
// otherwise he must be mortal and alive, with the guard unlocked and the roll won. Stunned or
// frozen he strikes no pose, yet the hit still counts as blocked, as it does when UseSkill returns
// early because he is busy.
bool SkeletonKingBossController::Guards() {
  if (swordGuard->isPlayingDefendAnim) return true;
  if (isImmortal || IsDead() || !swordGuard->IsSkillReady() || !swordGuard->IsBlockThisTurn()) return false;
  if (!IsStunned && !IsFrozen()) swordGuard->UseSkill();
  return true;
}

void SkeletonKingBossController::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                            bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  // With a rate of 0.25 a blocked hit of 40 reaches the base class as 10. The default rate of 1
  // lowers nothing.
  if (Guards()) damage *= swordGuard->decreaseDmgRate;
  if (isPlayHitAnimation && !IsDead()) PlayHitAnimation();
  SkeletonKingRefactor::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
}

void SkeletonKingBossController::PlayHitAnimation() { characterVisual->PlayHitAnimation(); }

void SkeletonKingBossController::Charge(bool isSetImmortal) {
  if (chargeVFX) chargeVFX->SetActive(true);
  SetIsAttacking(true);
  isImmortal = isSetImmortal;
}

void SkeletonKingBossController::EndCharge() {
  if (chargeVFX) chargeVFX->SetActive(false);
  isImmortal = false;
}

// ---- the first battle

bool SkeletonKingBossController::IsPastTutorial() const { return characterHeath->isInTut && characterHeath->isPassTut; }

// ChangToIdleState passes through here as well, so it has no effect once the tutorial is passed.
void SkeletonKingBossController::ChangeState(BaseMonsterState* newState) {
  if (!IsPastTutorial() || newState == deadState.Get()) SkeletonKingRefactor::ChangeState(newState);
}

void SkeletonKingBossController::CancelAllSkills() {
  if (IsBusy()) AnimatorControl().PlayRest();
  for (const Ref<BaseSimpleMonsterSkill>& skill : allSkills) skill->BreakOff();
  summonSkill->KillAllSummonedMonster();
  SetIsAttacking(false);
}

void SkeletonKingBossController::ChangToIdleState() { ChangeState(idleState.Get()); }
void SkeletonKingBossController::ClearAllSkillOnCutScene() { monsterSkillManager->Clear(); }

void SkeletonKingBossController::ForceActiveShieldBlockInTut() {
  // The list is replaced, so the manager has no other skills to choose from. The ordinary attack
  // is held back by its cooldown counter, a rate of 1 makes the block certain, and the heavy
  // strike that answers guards waits for the hundredth.
  monsterSkillManager->skills = {monsterNormalAttackSkill, swordGuard};
  monsterNormalAttackSkill->cooldownCounter = tutorialAttackPause;
  swordGuard->UnLock();
  swordGuard->Max_num_Blocked = tutorialGuards;
  swordGuard->rateBlock = 1;
  Get<MonsterPhaseStateMachine>()->isBlockChangeState = true;
}

void SkeletonKingBossController::RemoveJumpAttackSkill() {
  // Only the manager forgets the leap. The reference stays, so WakeUpAttack can still start it.
  std::erase(monsterSkillManager->skills, jumpAttackSkill.Get());
}

void SkeletonKingBossController::DisableJumpSkillWhenLowHP() {
  if (disableJumpSkillWhenLowHealthInFTUE) disableJumpSkillWhenLowHealthInFTUE->SetEnabled(true);
}

}  // namespace Varnholt
