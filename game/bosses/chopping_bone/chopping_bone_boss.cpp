/*
 * Gives the boss's skills what they share: its summoning clips, the list of living minions, and a
 * jump away from the squad that strikes where it lands. JumpFarFromPlayer() picks a point, has
 * BoneLeapSkill mark it, and on landing deals the blow through that skill before it runs the
 * caller's follow-up. BreakOffJump() is the way out when the skill is put away in mid-air.
 */
#include "game/bosses/chopping_bone/chopping_bone_boss.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/input/keys.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/bosses/chopping_bone/bone_leap_skill.h"
#include "game/bosses/shield_holder_controller.h"
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/animation/chopping_bone_boss_instanced_animation_controller.h"
#include "game/monsters/reactions/monster_knockback_component.h"

namespace Varnholt {

ChoppingBoneBoss& ChoppingBoneBossOf(const BaseSimpleMonsterSkill& skill) {
  // A cast to a reference, so a skill on any other kind of monster throws std::bad_cast.
  return dynamic_cast<ChoppingBoneBoss&>(*skill.monster);
}

void ChoppingBoneBoss::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::O) && !IsDead()) JumpFarFromPlayer([this] { EndAttackNew(); });
  // While the shield blocks, the usual frame work of MeleeBoss is left out altogether.
  if (!Get<ShieldHolderController>()->IsBlocking()) MeleeBoss::OnFrame();
}

// ---- its minions

ChoppingBoneBossInstancedAnimationController& ChoppingBoneBoss::GetAnimationController() const {
  return *Get<ChoppingBoneBossInstancedAnimationController>();
}

void ChoppingBoneBoss::PlayChoppingSummon() { GetAnimationController().PlayChoppingSummon(); }
float ChoppingBoneBoss::PlayChoppingSummonEnd() { return GetAnimationController().PlaySummonEnd(); }

std::vector<Ref<BaseMonster>> ChoppingBoneBoss::LivingMinions() const {
  // Works on a copy; the dead and inactive stay in _listSpawn.
  std::vector<Ref<BaseMonster>> living = _listSpawn;
  std::erase_if(living, [](const auto& minion) { return !minion || minion->IsDead() || !minion->node->IsActive(); });
  return living;
}

// ---- its jumps

void ChoppingBoneBoss::JumpFarFromPlayer(std::function<void()> OnJumpDone) {
  // Kept in a member because the landing callback reads it later: mark, jump and blow must share
  // one point.
  currTargetPos = GetJumpTarget();
  boneLeapSkill->AnnounceLanding(currTargetPos);
  Jump(currTargetPos, false, [this, OnJumpDone = std::move(OnJumpDone)] {
    boneLeapSkill->OnJumpAttack(*this, currTargetPos, true);
    if (IsDead()) return;  // of damage that was thrown back
    // Set before the follow-up runs, since that may end the attack at once, as the one in
    // OnFrame() does.
    SetIsAttacking(true);
    if (knockbackComponent) knockbackComponent->isBlockKnockback = true;
    OnJumpDone();
  });
  boneLeapSkill->FaceSquad();
}

void ChoppingBoneBoss::BreakOffJump() {
  if (!jumpController->IsUnderWay()) return;
  jumpController->Abandon();
  StepOntoGround();
  // Landing would have cleared the immortality; a jump broken off must do it here, or nothing
  // could hurt the boss.
  isControlByBoss = isImmortal = false;
}

Vec3 ChoppingBoneBoss::GetJumpTarget() const {
  const Vec3 away = Normalized(Flat(Position() - boneLeapSkill->SquadPosition()));
  // Tries away from the squad first, then towards it, each with its own random turn. From (2, 0,
  // 0), with the squad at the origin, a jumpDistance of 6 and no turn, that is (8, 0, 0), then
  // (-4, 0, 0). If neither has ground near, the boss jumps on the spot.
  for (const Vec3 side : {away, -away}) {
    const float angle = engineRandom.Float(-maxRandomAngle, maxRandomAngle);
    const Vec3 point = Position() + RotateDirection(side, angle) * jumpDistance;
    if (IsPointOnNavMesh(point)) return GetNearestNavMeshPoint(point);
  }
  LogWarning("Boss has no valid jump point on NavMesh.");
  return Position();
}

bool ChoppingBoneBoss::IsPointOnNavMesh(Vec3 point) const {
  return NearestGround(point, navMeshSampleRadius).has_value();
}

Vec3 ChoppingBoneBoss::GetNearestNavMeshPoint(Vec3 point) const {
  return NearestGround(point, navMeshSampleRadius).value_or(Position());
}

}  // namespace Varnholt
