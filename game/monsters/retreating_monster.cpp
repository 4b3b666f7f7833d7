/*
 * Makes the monster back off after an attack: EndAttackNew picks ground on the side away from the
 * target and starts a routine that walks there frame by frame. While the routine runs, OnFrame
 * leaves out the base class's work, so the routine itself has to bring the monster back to idle.
 */
#include "game/monsters/retreating_monster.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

// Metres.
constexpr float wayBack = 3, groundAroundIt = 3, shorterBy = 0.5f;
constexpr float closeEnough = 0.5f, gain = 0.05f, noWay = 0.00001f;
constexpr float patience = 1;  // seconds

Vec3 RetreatingMonster::GetPointBehind(Vec3 currentPos, Vec3 forwardDir, float distance, float radius) {
  if (forwardDir == Vec3(0)) return currentPos;
  // From 3 metres it tries 3, 2.5, 2 and so on down to 0.5, and takes the first that has ground
  // within the radius.
  for (float back = distance; back > 0; back -= shorterBy)
    if (const auto ground = NearestGround(currentPos - Normalized(forwardDir) * back, radius)) return *ground;
  return currentPos;
}

void RetreatingMonster::EndAttackNew() {
  if (IsDead()) return;
  RangedBoneMonster::EndAttackNew();
  if (IsStunned) return;
  if (!HasTarget()) {
    ChangeState(idleState.Get());
    return ChooseTargetAttack();
  }
  const Vec3 way = characterAttackLogic->GetTargetAttackPosition() - Position();
  // A vector of no length can't be normalised. Zero makes GetPointBehind return the current
  // position, so the walk ends at once and the monster goes to idle.
  const Vec3 direction = glm::length(way) > noWay ? Normalized(way) : Vec3(0);
  ieMove.Stop();
  ieMove = StartRoutine(MoveToNewPos(GetPointBehind(Position(), direction, wayBack, groundAroundIt)));
}

Routine RetreatingMonster::MoveToNewPos(Vec3 point) {
  float nearest = glm::distance(Position(), point), idleFor = 0;
  while (nearest > closeEnough && idleFor < patience && CanThink()) {
    Move(point, characterStasController->GetMovementSpeed());
    co_await NextFrame();
    const float left = glm::distance(Position(), point);
    // Only a gain of more than 5 cm on the best distance counts. From 2 m, 1.97 m adds the frame
    // to idleFor, while 1.94 m clears it and becomes the new mark; small steps thus add up until
    // they count.
    idleFor = left < nearest - gain ? 0 : idleFor + Time::Frame();
    if (idleFor == 0) nearest = left;
  }
  // Whatever keeps it from thinking may have set a state of its own, which idle would override.
  if (!CanThink()) co_return;
  if (HasTarget()) LookAt(characterAttackLogic->GetTargetAttackPosition());
  ChangeState(idleState.Get());
}

void RetreatingMonster::OnFrame() {
  if (!IsMovingState()) RangedBoneMonster::OnFrame();
}

}  // namespace Varnholt
