// How a hero decides, attacks and walks.
#include "engine/format/number.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/core/helpers/vn_utils.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_config.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"

namespace Varnholt {

// Drives a hero that is not being steered and supplies the walking that steering and formation
// share. Each update passes a set of gates, picks a skill and then does one thing: attack, chase a
// target, go back to the formation or stand idle. Target and attack state live in
// characterAttackLogic, while counterBeforeReturnToFormation delays the way back. Chasing and
// steering both end in MoveToTarget, which gives the movement order and then calls
// CancelAttackInvoke.
constexpr float stepAhead = 2;                                 // metres along the stick that a steered hero aims for
constexpr float groundSearchRange = 100, groundNearPoint = 1;  // metres

void BaseHeroController::UpdateWhenNotControl(bool isMouseUp, float returnSpeed) {
  if (IsDead() || !BattleController::IsGamePlaying() || IsStunned || isSwallowed) return;
  CharacterAttackLogic& attack = *characterAttackLogic;
  // During an attack or its cooldown nothing new is decided, so no walking order is given from
  // here either.
  if (attack.IsAttacking() || !attack.HasAttackCooldownEnded()) return;

  bool areSkillsBlocked = BattleController::IsBlockUsingSkillAfterChooseCard();
  // The skill manager's answer is dereferenced at once, so it must have a skill to offer whenever
  // skills are not blocked.
  ISkill& skill = areSkillsBlocked ? normalAttackSkill : *skillManager->GetSkillToUseThisTurn();
  // While skills are blocked the normal attack is used directly, without the StartAttack, the turn
  // to the target and the onAttack call that SkillManagerAttack adds.
  if (skill.CanTargetUnit()) return areSkillsBlocked ? skill.UseSkill() : SkillManagerAttack();

  // A new target is sought when the mouse is released, when there is none, or when the present one
  // cannot be hit by this attack type. The search may find nothing, which is why HasTarget is
  // asked again below.
  if (isMouseUp || !HasTarget() || !TargetAttack()->CanBeAttacked(skill.GetAttackType()))
    ChooseTargetAttack(skill.GetAttackType());
  if (HasTarget()) return WalkToTarget(returnSpeed);
  // A hero under the joystick with no target stays where the player put it instead of walking back
  // or idling.
  if (isControlByJoyStick) return;
  if (heroMovementInGroupController->IsTooFarOrCloseFromFormationNew())
    ReturnToFormation(returnSpeed);
  else
    Idle();
}

// ---- attacking

void BaseHeroController::SkillManagerAttack() {
  characterAttackLogic->StartAttack();
  // A skill may be usable without a target, and then the hero keeps its present facing.
  if (HasTarget()) LookAt(characterAttackLogic->GetTargetAttackPosition());
  skillManager->UseSkill();
  onAttack();
}

void BaseHeroController::ProcessLogicNormalAttack() {
  // The call is scheduled by name, and OnGobble cancels it by the same string, so a new name has
  // to be changed in both places.
  if (!isCancelAllActionByMove) After("LogicOnAttackFrame", characterAttackLogic->timeAttackFrame);
}

void BaseHeroController::LogicOnAttackFrame() { SetIsAttacking(false); }

void BaseHeroController::CastNormalAttackEffect(IDamageable* target, Quat rotation) {
  if (onCastNormalAttackEffect) onCastNormalAttackEffect(target, rotation);
}

bool BaseHeroController::HasTargetWithinAttackRange(float attackRange, AttackType attackType) {
  CharacterAttackLogic& attack = *characterAttackLogic;
  // The target is tested before it is dereferenced; range is measured last.
  return attack.HasTarget() && attack.targetAttack->CanBeAttacked(attackType) &&
         attack.IsTargetInAttackRange(*attack.TargetAttackTransform(), attackRange);
}

BlockedTargets BaseHeroController::GetDictBlockedTargets(std::span<Collider* const> colliders, Vec3 pos) {
  return characterAttackLogic->GetDictBlockedTargets(colliders, pos);
}

void BaseHeroController::ClearOldTarget() { characterAttackLogic->ClearAllTarget(); }

void BaseHeroController::ToggleAttackChecker(bool isShow) { characterAttackLogic->ToggleAttackChecker(isShow); }

// ---- walking

void BaseHeroController::WalkToTarget(float returnSpeed) {
  isControlByJoyStick = false;
  Vec3 place = characterAttackLogic->GetTargetAttackPosition();
  if (isDebug) Log(Format("Move to target to attack ({0:F2}, {1:F2}, {2:F2})", {place.x, place.y, place.z}));
  MoveToTarget(place, returnSpeed, false);
}

void BaseHeroController::MoveToTarget(Vec3 destination, float returnSpeed, bool isForming) {
  if (sphereDebug1) sphereDebug1->SetPosition(destination);
  // WalkToTarget passes isForming as false, so its returnSpeed has no effect and the hero chases
  // at its own movement speed.
  float speed = isForming ? returnSpeed : characterStasController->GetMovementSpeed();
  // The destination's height is replaced by the hero's own: from height 1, an order to (3, 5, 4)
  // becomes (3, 1, 4).
  Move({destination.x, Position().y, destination.z}, speed);
  CancelAttackInvoke();
}

void BaseHeroController::ReturnToFormation(float returnSpeed) {
  // Counts down only while the hero has nothing better to do. From 0.5 with frames of 0.2 it idles
  // at 0.3 and 0.1, then drops to -0.1 and sets off in that same update.
  if (counterBeforeReturnToFormation > 0) counterBeforeReturnToFormation -= Time::Frame();
  if (counterBeforeReturnToFormation > 0) return Idle();
  if (!isPulling) heroMovementInGroupController->ReturnToFormation(returnSpeed);
}

bool BaseHeroController::IsFreeToWalk() const {
  return !IsDead() && !isSwallowed && BattleController::IsGamePlaying() && !IsAttacking();
}

void BaseHeroController::MoveForwardInputDirection() {
  if (!IsFreeToWalk()) return;
  CharacterGroupController& squad = *CharacterGroupController::instance;
  // The input is normalized, so how far the stick is pushed does not matter: from (5, 0, 5) with
  // the stick along x the hero aims for (7, 0, 5), moved onto the navigation mesh.
  MoveToTarget(OnGround(Position() + stepAhead * Normalized(squad.InputDirection())), squad.Config().speed);
  // The hero faces as the squad does, not towards its own destination.
  node->SetRotation(squad.node->Rotation());
}

void BaseHeroController::FollowFormation(float returnSpeed, float formationSpeed, bool isFollowFormationPos) {
  if (IsFreeToWalk()) heroMovementInGroupController->FollowFormation(returnSpeed, formationSpeed, isFollowFormationPos);
  // Cleared even when the hero may not walk, so the next ReturnToFormation starts without a wait.
  counterBeforeReturnToFormation = 0;
}

void BaseHeroController::SetDefaultFormationPos(Vec3 groupPos) { PlaceOnGround(groupPos + FormationPosition()); }

Vec3 BaseHeroController::OnGround(Vec3 position) { return VNUtils::SampleNavMeshPosition(position, groundSearchRange); }

Vec3 BaseHeroController::GetRandomPointOnNavMesh(float radius) const {
  // The point lies on the circle of the given radius, not somewhere inside it. If there is no
  // ground within groundNearPoint of it, the hero's own position is returned.
  const Vec3 direction = TurnAbout(up, engineRandom.Float(0, 360)) * forward;
  return NearestGround(Position() + direction * radius, groundNearPoint).value_or(Position());
}

void BaseHeroController::ApplyKnockBack(Vec3 direction, float distance, float time, std::function<void()> onComplete) {
  characterMovementController->Slip(direction, distance, time, std::move(onComplete));
}

}  // namespace Varnholt
