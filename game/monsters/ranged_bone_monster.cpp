/*
 * Carries out an attack in two steps: NormalAttack turns the monster, starts the attack and picks
 * an animation, and a delayed call later lands the shot or the blow. Which of the two it is
 * depends on the distance at the start, not on that at the end of the wait. Both frame methods
 * check the target and the interruption again, since either may have changed meanwhile. Arrows
 * come from a pool, so Release gives each one its damage data and its course anew.
 */
#include "game/monsters/ranged_bone_monster.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

constexpr float hitHeight = 0.8f;  // of a shot from a castle, over the ground

void RangedBoneMonster::OnStart() {
  BaseMonster::OnStart();
  if (attackBox) attackBox->SetData(1, this, nullptr);
}

void RangedBoneMonster::NormalAttack() {
  if (!BattleController::IsGamePlaying()) return;
  // A shot still pending from the last attack would otherwise go off during this one.
  CancelCalls("LogicOnAttackFrame");
  if (HasTarget()) LookAt(characterAttackLogic->GetTargetAttackPosition());
  characterAttackLogic->StartAttack();
  isCancelAllActionByMove = false;
  PlayAttackAnimation();
}

bool RangedBoneMonster::IsAttackRanged() const {
  // With a rangedCheck of 1, a target 1 away is struck and one 1.5 away is shot at. Without a
  // target it counts as ranged, and LogicOnAttackFrame then drops the shot.
  return IsInCastle() || !HasTarget() || characterAttackLogic->DistanceToTarget() > rangedCheck;
}

void RangedBoneMonster::PlayAttackAnimation() {
  if (IsAttackRanged()) {
    characterVisual->PlayAttackRangedAnimation();
    return ProcessLogicNormalAttack();
  }
  characterVisual->PlayAttackMeleeAnimation();
  ProcessLogicNormalAttackMelee();
}

void RangedBoneMonster::ProcessLogicNormalAttackMelee() {
  After("LogicOnAttackFrameMelee", timeAttackFameMelee);
  EndAttackDelay(timeWaitCallEndAttack, nullptr);
}

void RangedBoneMonster::LogicOnAttackFrame() {
  if (!HasTarget() || IsAttackBrokenOff()) return;
  PlayAttackSound();
  SpawnArrow(Flat(node->Forward()));
}

void RangedBoneMonster::LogicOnAttackFrameMelee() {
  if (!HasTarget() || IsAttackBrokenOff()) return;
  LookAt(characterAttackLogic->GetTargetAttackPosition());
  characterAttackLogic->CastNormalAttack();
}

ArrowAttackBox* RangedBoneMonster::SpawnArrow(Vec3 direction) {
  if (!PrefabPoolSpawner::instance) return nullptr;
  ArrowAttackBox* arrow =
      PrefabPoolSpawner::instance->Spawn(projectilePrefab, posSpawnArrow->Position(), LookRotation(Flat(direction)));
  Release(*arrow);
  return arrow;
}

void RangedBoneMonster::Release(ArrowAttackBox& arrow) {
  const float speed = characterStasController->generalConfig.attackProjectileSpeed;
  arrow.SetData(1, this, nullptr);
  if (!IsInCastle() || !HasTarget()) return arrow.SetMove(speed);
  // The target gives only the distance over the ground; the direction stays that of the arrow.
  // From a muzzle at (0, 4, 0) facing along z, with the target 6 away, it aims at (0, 0.8, 6).
  const Vec3 muzzle = arrow.node->Position();
  const float distance = glm::length(Flat(TargetAttack()->Position() - muzzle));
  arrow.ShootAt(Flat(muzzle + arrow.node->Forward() * distance) + up * hitHeight, speed);
}

}  // namespace Varnholt
