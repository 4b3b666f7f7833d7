/*
 * Fixes one line of fire when aiming begins and sends a volley of bolts down it.
 * `ProcessLogicNormalAttack` takes the direction and raises `isAiming`, which makes `LookAt`
 * refuse unforced turns during the attack; `LogicOnAttackFrame` then starts the routine that
 * shoots, and `EndAttackNew` frees the turning again. Bosses go past this path and set off the two
 * skills directly.
 */
#include "game/monsters/bones/cross_bone.h"

#include "game/battle/battle_controller.h"
#include "game/bosses/cross_bone/cross_bone_boss_bow_dash.h"
#include "game/bosses/cross_bone/cross_bone_long_shots.h"
#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

void CrossBone::ResetForReuse() {
  RangedBoneMonster::ResetForReuse();
  // Assigns a fresh base part, so a field added to `CrossBoneLife` is reset as well, while the
  // configured ones stay.
  CrossBoneLife::operator=({});
}

// ---- the volley

void CrossBone::NormalAttack() {
  isAiming = false;
  RangedBoneMonster::NormalAttack();
}

void CrossBone::ProcessLogicNormalAttack() {
  RangedBoneMonster::ProcessLogicNormalAttack();
  shootDirection =
      HasTarget() ? Flat(characterAttackLogic->GetTargetAttackPosition() - posSpawnArrow->Position()) : node->Forward();
  isAiming = true;
}

void CrossBone::LogicOnAttackFrame() {
  // Two volleys would share `attackCount`, so the old one ends before the count restarts.
  volley.Stop();
  attackCount = 0;
  if (!HasTarget() || IsAttackBrokenOff()) return;
  if (indicator) indicator->SetActive(false);
  volley = StartRoutine(ShootVolley());
}

Routine CrossBone::ShootVolley() {
  SetIsAttacking(true);
  // Asked anew before each bolt, so an interruption holds back the rest. With 3 bolts and 0.2
  // seconds they leave at about 0, 0.2 and 0.4.
  while (attackCount < maxCountAttack && !IsAttackBrokenOff()) {
    ++attackCount;
    PlayAttackSound();
    SpawnArrow(shootDirection);
    co_await Seconds(timePerAttack);
  }
}

void CrossBone::EndAttackNew() {
  isAiming = false;
  RangedBoneMonster::EndAttackNew();
}

void CrossBone::LookAt(Vec3 targetPosition, bool canForceRotate) {
  if (!isAiming || !IsAttacking() || canForceRotate) RangedBoneMonster::LookAt(targetPosition, canForceRotate);
}

void CrossBone::Dead(DeathType deathType) {
  RangedBoneMonster::Dead(deathType);
  volley.Stop();
  if (indicator) indicator->SetActive(false);
}

// ---- its mark

void CrossBone::OnFrame() {
  RangedBoneMonster::OnFrame();
  if (!indicator || !BattleController::IsGamePlaying()) return;
  if (!HasTarget()) return indicator->SetActive(false);
  if (!enableIndicator) return;
  indicator->SetPosition(Flat(node->Position()));  // also below a tower
  indicator->SetActive(true);
}

// ---- what bosses command

void CrossBone::UseBowDash(bool ignoreAttackStatus) { Use(bowDashSkill.Get(), ignoreAttackStatus); }
void CrossBone::UseExecutorAttack(bool ignoreAttackStatus) { Use(executorAttackSkill.Get(), ignoreAttackStatus); }

void CrossBone::Use(BaseSimpleMonsterSkill* skill, bool ignoreAttackStatus) {
  if (skill && (ignoreAttackStatus || !IsAttacking())) skill->UseSkill();
}

}  // namespace Varnholt
