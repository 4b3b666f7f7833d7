/*
 * Lets a marksman wander between his shots, and tells his skills what happens to him. While a walk
 * lasts, the base class gets no frames. A walk ends on arrival, when a skill is ready, or when he
 * is no longer free, and a delayed call must set `canMoveAround` before the next. Hits feed the
 * counters by which the bow dash judges its readiness, and his death takes his summoned monsters
 * with him.
 */
#include "game/bosses/cross_bone/cross_bone_boss.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/cross_bone/cross_bone_boss_bow_dash.h"
#include "game/bosses/cross_bone/cross_bone_boss_executor_summon.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float MOVE_AROUND_INTERVAL = 10, MIN_TIME_MOVE = 2;  // seconds
constexpr float wanderGroundWithin = 5;

// ---- between his shots

void CrossBoneBoss::OnFrame() {
  if (isMovingWhileWaitCooldown)
    Wander();
  else if (canMoveAround && MayWander())
    StartWander();
  // Asked anew after the step, so that the frame in which a walk ends already goes to the base
  // class.
  if (!isMovingWhileWaitCooldown) CrossBone::OnFrame();
}

/// Neither in his entrance nor in his rage.
bool CrossBoneBoss::IsFreeToWalk() const {
  return CanThink() && !IsBusy() && (IsInAttackState() || IsInFollowTargetState());
}

/// Nowhere where something must be defended.
bool CrossBoneBoss::MayWander() const {
  return IsFreeToWalk() && !BattleController::instance->isInDefender && !monsterSkillManager->GetSkillReady();
}

void CrossBoneBoss::Wander() {
  // Without `Idle()`, since whatever took his freedom may have put him into a state of its own.
  if (!IsFreeToWalk()) return void(isMovingWhileWaitCooldown = false);
  timeMove += Time::Frame();
  if (timeMove > MIN_TIME_MOVE && monsterSkillManager->GetSkillReady()) return EndWander();
  Move(currTargetDestination, characterStasController->GetMovementSpeed());
  if (HasReachedTarget(currTargetDestination)) EndWander();
}

void CrossBoneBoss::StartWander() {
  timeMove = 0;
  canMoveAround = false;
  // Counted from the start of the walk, and also when no ground is found, so a failed try waits
  // just as long.
  After("SetCanMoveAround", MOVE_AROUND_INTERVAL);
  const Vec2 aside = engineRandom.InDisc() * distanceMoveAway;
  const std::optional<Vec3> place = NearestGround(Position() + Vec3(aside.x, 0, aside.y), wanderGroundWithin);
  if (!place) return;
  currTargetDestination = *place;
  isMovingWhileWaitCooldown = true;
  LookAt(*place);
}

void CrossBoneBoss::EndWander() {
  isMovingWhileWaitCooldown = false;
  Idle();
}

// ---- fighting

ArrowAttackBox* CrossBoneBoss::SpawnArrow(Vec3 direction) {
  ArrowAttackBox* arrow = CrossBone::SpawnArrow(direction);
  if (arrow) arrow->SetRateDmg(customRateNormalAtk);
  return arrow;
}

void CrossBoneBoss::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                               bool deadKnockBack, DamageData damageData) {
  CrossBone::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  // Read after the base class has dealt with the hit, so that this hit is included.
  bowDashSkill->currentLostHpPercent = characterHeath->GetCurrentHpPercentage();
  ++bowDashSkill->currentHitCount;
}

void CrossBoneBoss::Dead(DeathType deathType) {
  if (isDead) return;
  CrossBone::Dead(deathType);
  executorSummonSkill->KillAllSummonedMonsters(deathType);
}

}  // namespace Varnholt
