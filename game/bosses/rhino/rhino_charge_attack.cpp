/*
 * Runs the monster down a marked lane in a straight line and leaves it stunned at the end.
 * UseSkill shows the lane and starts the Charge routine, which winds up, switches on the attack
 * box and moves the monster frame by frame until the range is used up or the ground ends.
 * OnAttackDone then breaks the skill off and stuns. SetData has to come before the first use,
 * since it ties the attack box to the monster and to Repel.
 */
#include "game/bosses/rhino/rhino_charge_attack.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/rhino_attack_state.h"

namespace Varnholt {

constexpr float edgeOfGround = 0.15f;  // metres beyond it at which a wall or the water stops the charge
constexpr float longestStep = 0.25f;   // shorter than any wall, with the room that it keeps from it, is thick

IRhinoAnimation& RhinoChargeAttack::Clips() const {
  // A cast to a reference throws when the animator control is no IRhinoAnimation.
  return dynamic_cast<IRhinoAnimation&>(*monster->characterVisual->animatorControl);
}

void RhinoChargeAttack::SetData(const SkillData& data) {
  BaseSimpleMonsterSkill::SetData(data);
  if (auto* wheeling = dynamic_cast<RhinoAttackState*>(monster->attackState.Get()))
    wheeling->SetRotatePoint(rotatePoint.Get());
  attackBox->SetData(1, monster.Get(), interval);
  attackBox->SetImpactVFX(vfxChargeImpactPrefab, vfxChargeImpactPrefab);
  attackBox->onInteract = [this](IDamageable* target) { Repel(*target); };
}

void RhinoChargeAttack::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  // Two charges at once would both move the monster.
  StopAllRoutines();
  isCharging = true;
  // A time from the data wins if it is above 0; otherwise the field counts.
  const float windUp = jsonChargeTime > 0 ? jsonChargeTime : timeCharging;
  ShowLane(windUp);
  StartRoutine(Charge(windUp));
}

// ---- the lane

void RhinoChargeAttack::ShowLane(float windUp) {
  if (lane || !attackShow) return;
  lane = Copy(attackShow, node->Position(), node->Rotation(), CoreBattleSceneStuff::EnvironmentRoot());
  // The model is 1 m long, so its scale is the range in metres.
  lane->SetLocalScale({1, 1, skillData->ConvertRangeAttack()});
  lane->SetActive(true);
  if (auto* mark = lane->GetInChildren<AOEIndicator>()) mark->Init(AOEIndicatorType::LONG, Vec3(1), windUp, {});
}

void RhinoChargeAttack::HideLane() {
  if (lane) Destroy(lane);
  lane = nullptr;
}

// ---- the charge

Routine RhinoChargeAttack::Charge(float windUp) {
  Clips().PlayChargeStart();
  co_await Seconds(windUp);
  if (monster->IsDead()) co_return;
  ToggleGoring(true);
  PlayRun();
  // From here on StepAhead sets the position itself.
  monster->characterMovementController->SetEnabledController(false);
  for (float left = skillData->ConvertRangeAttack(); left > 0;) {
    // At speed 10, a frame of 0.05 s gives 0.5 m; the last step is cut to what is left of the
    // range.
    const float step = std::min(left, speedCharge * Time::Frame());
    if (!RunAhead(step)) {
      // The attack box is still on during this wait, which gives it one more interval to hit the
      // building.
      if (IsAfterBuilding()) co_await Seconds(interval);  // whose walls have stopped it
      break;
    }
    left -= step;
    co_await NextFrame();
  }
  ToggleGoring(false);
  co_await Seconds(PlayStop());
  OnAttackDone();
}

bool RhinoChargeAttack::IsAfterBuilding() const {
  const IDamageable* target = monster->TargetAttack();
  return target && target->GetUnitType() == UnitType::BUILDING;
}

void RhinoChargeAttack::ToggleGoring(bool isOn) {
  attackBox->node->SetActive(isOn);
  Show(dashVFX, isOn);
}

/// False where the ground ends, however long a frame lasts.
bool RhinoChargeAttack::RunAhead(float distance) {
  // A step of 0.6 m is checked as 0.25, 0.25 and 0.1, so a slow frame cannot carry the monster
  // through a wall.
  for (; distance > 0; distance -= longestStep)
    if (!StepAhead(std::min(distance, longestStep))) return false;
  return true;
}

bool RhinoChargeAttack::StepAhead(float distance) {
  const Vec3 next = monster->Position() + monster->node->Forward() * distance;
  const std::optional<Vec3> ground = NearestGround(next, besideGround);
  // Only the distance on the flat counts, so slopes do not stop the charge.
  if (!ground || glm::length(Flat(*ground - next)) > edgeOfGround) return false;
  // Takes just the height from the ground; x and z stay on the line of the charge.
  monster->node->SetPosition({next.x, ground->y, next.z});
  return true;
}

void RhinoChargeAttack::Repel(IDamageable& target) {
  // Buildings and other targets that are no characters fail the cast and stay put. Characters are
  // pushed at the speed of the charge itself.
  if (auto* character = dynamic_cast<BaseCharacterController*>(&target); character && !character->IsDead())
    character->ForceMove(node->Forward(), speedCharge, false);
}

void RhinoChargeAttack::OnAttackDone() {
  BreakOff();  // first: no boss reels while it uses a skill
  monster->Stun(timeStunAfterCharge);
}

void RhinoChargeAttack::PutAway() {
  HideLane();
  ToggleGoring(false);
  // RhinoBoss::PlacesItself reads this, and so turns false here as well.
  isCharging = false;
}

void RhinoChargeAttack::ResetForReuse() {
  BaseSimpleMonsterSkill::ResetForReuse();
  isCharging = false;
}

}  // namespace Varnholt
