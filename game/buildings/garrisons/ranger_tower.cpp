/*
 * Lets the guards of a fallen tower fight on from the ground. Remove empties the list of guards
 * and hands each to JumpDown. That picks a spot through JumpToNewPos and frees the guard in the
 * callback of its jump.
 */
#include "game/buildings/garrisons/ranger_tower.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/bones/cross_bone.h"

namespace Varnholt {

constexpr float jumpsWithin = 3, besideGround = 0.5f, towerGuardsLandWithin = 100;  // metres
constexpr int triesToLand = 30;

static void ShowAim(BaseMonster& guard, bool isOn) {
  if (auto* aim = guard.Get<ITargetIndicator>()) aim->SetEnableIndicator(isOn);
}

void RangerTower::OnFrame() {
  if (IsDeveloperRun() && WasKeyReleased(Key::K)) Remove(true);
}

void RangerTower::OnGuardPosted(BaseMonster& guard) { ShowAim(guard, true); }

void RangerTower::Remove(bool isForce) {
  // When IsNewEndGame holds, nobody jumps and the list goes on to the base as it is; otherwise the
  // exchange leaves it empty for the base.
  if (!BattleController::IsNewEndGame())
    for (const Ref<BaseMonster>& guard : std::exchange(unitOnCastle, {}))
      if (guard) JumpDown(*guard);
  GuardedBuilding::Remove(isForce);
}

Vec3 RangerTower::JumpToNewPos(Vec3 position, float radius) {
  for (int i = 0; i < triesToLand; ++i)
    if (const Vec3 spot = position + engineRandom.InBall() * radius; NearestGround(spot, besideGround)) return spot;
  // Thirty misses in a row lead here, where the search widens to 100 m around the guard.
  return VNUtils::SampleNavMeshPosition(position, towerGuardsLandWithin);
}

void RangerTower::JumpDown(BaseMonster& guard) {
  guard.node->SetParent(CoreBattleSceneStuff::EnvironmentRoot());
  guard.Jump(JumpToNewPos(Flat(guard.Position()), jumpsWithin), true, [&guard] {
    ShowAim(guard, false);
    guard.node->tag = "Enemy";
    guard.DetactCastle();
    guard.isControlByBoss = false;
    guard.isAutoApSat = true;
    guard.ForceFollowCharacter();
  });
}

}  // namespace Varnholt
