/*
 * Moves a bat by hand as long as PlacesItself holds, and leaves it to MeleeMonster otherwise.
 * SetAttackType and MoveTo just note a mode and a slot; OnFrame then brings it there through
 * FlyToSlot. In DASH it waits at its slot to be carried by the swarm's node, while a change to
 * MEELE sends it to the ground, where its own movement is switched on.
 */
#include "game/monsters/bats/vampire.h"

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/bats/vampire_group.h"

namespace Varnholt {

constexpr float atSlot = 0.1f;
constexpr float farthestGround = 200;  // from a bat that comes down

void Vampire::OnStart() {
  MeleeMonster::OnStart();
  if (attackBox) attackBox->SetData(1, this, nullptr);
}

void Vampire::InitOnSpawn(Vec3 position, Quat rotation) {
  MeleeMonster::InitOnSpawn(position, rotation);
  characterMovementController->SetEnabledController(false);
  // A body from the pool may still know the swarm of an earlier life, and OnFrame would then leave
  // it hanging in the air.
  vampireGroup = nullptr;
}

// ---- with its swarm

void Vampire::SetGroup(VampireGroup& group) {
  vampireGroup = &group;
  AddDestroyListener(&group, &VampireGroup::OnBatDead);
}

void Vampire::SetAttackType(VampireAttackType type) {
  attackType = type;
  const bool isFlying = type == VampireAttackType::DASH;
  if (attackBox) attackBox->node->SetActive(isFlying);
  // MoveTo keeps PlacesItself true although the mode is no longer DASH, so it doesn't hunt before
  // it has landed.
  if (!isFlying) MoveTo(VNUtils::SampleNavMeshPosition(Position(), farthestGround));
}

void Vampire::MoveTo(Vec3 slot) {
  targetPosition = slot;
  isMovingToFormation = true;
  LookAt(slot);
}

void Vampire::PlayFlyFastAnimation() { characterVisual->PlayRunAnimation(); }

void Vampire::OnFrame() {
  if (!IsDead() && PlacesItself()) {
    characterMovementController->SetEnabledController(false);  // a thaw has switched it on
    if (isMovingToFormation) FlyToSlot();
    // Nobody carries a dashing bat without a swarm, so it comes down. Those of
    // SpawnBatsAroundHero, which get no SetGroup, take this way too.
    if (vampireGroup || attackType == VampireAttackType::MEELE) return;
    Log("Mat vampire group???");
    SetAttackType(VampireAttackType::MEELE);
  } else {
    MeleeMonster::OnFrame();
  }
}

void Vampire::FlyToSlot() {
  node->SetPosition(MoveToward(Position(), targetPosition, characterStasController->generalConfig.spd * Time::Frame()));
  if (glm::distance(Position(), targetPosition) >= atSlot) return;
  isMovingToFormation = false;
  if (attackType == VampireAttackType::DASH) return;
  // It may have stopped up to atSlot short of the ground, so it is set down before it walks.
  StepOntoGround();
  ReleaseMovement();
}

// ---- its bites

void Vampire::NormalAttack() {
  if (!HasTarget()) return;
  characterVisual->PlayAttackAnimation();
  ProcessLogicNormalAttack();
  characterAttackLogic->StartAttack();
  isCancelAllActionByMove = false;
}

bool Vampire::IsPassThroughTarget() const {
  // With a range of 1.5 a distance of 1.4 counts and 1.5 doesn't; without a target it is false.
  return TargetAttack() && characterAttackLogic->DistanceToTarget() < rangeAttackSpecial;
}

bool Vampire::CastAttack() {
  const Vec3 from = Position() + node->Rotation() * possAttack;
  bool hasHit = false;
  for (const RayHit& hit : RaycastAll({from, up}, GetAttackRange(), targetLayerMask)) {
    if (!CheckCanAttackCharacter(*hit.collider->node)) continue;
    bool isCrit;
    // Rolled inside the loop, so one bite can be critical for one victim and not for the next.
    const float damage = GetFinalDamage(1, false, isCrit);
    Log("take damage " + std::to_string(damage));
    hit.collider->Get<IDamageable>()->CheckTakeDamage(damage, false, isCrit, this);
    hasHit = true;
  }
  return hasHit;
}

}  // namespace Varnholt
