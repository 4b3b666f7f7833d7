/*
 * Sends out boulders at intervals, each announced by an animation, a marked lane and a rumble.
 * OnFrame counts the time and starts the routine, which waits for the length of the roll clip
 * before it copies the boulder. The prefab loads in the background from OnWake on, so early rolls
 * may bring none.
 */
#include "game/buildings/towers/ziggurat.h"

#include "engine/animation/animator.h"
#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/buildings/towers/boulder.h"
#include "game/core/helpers/extensions.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/skills/aoe_indicator.h"

namespace Varnholt {

constexpr float earshot = 18;  // metres
constexpr float rumbleVolume = 0.7f;

bool Ziggurat::IsHeardAt(Vec3 place) {
  // Measured from the centre of the squad, not from the closest hero. Without a battle nothing is
  // heard.
  return BattleController::instance &&
         glm::distance(place, BattleController::instance->GetHeroesCenterPoint()) < earshot;
}

void Ziggurat::OnWake() {
  BaseTower::OnWake();
  if (SoundManager::instance) SoundManager::instance->LoadBattleSound(rollSound);
  LoadBoulder();
}

Task<> Ziggurat::LoadBoulder() { _boulderPrefab = co_await Extensions::LoadObject(boulderReference); }

void Ziggurat::OnFrame() {
  if (!MayAttack()) return;
  _currentTime += Time::Frame();
  if (!CanShoot()) return;
  // The count starts again as the roll begins, not when the boulder appears.
  _currentTime = 0;
  StartRoutine(IESpawnBoulder());
}

Routine Ziggurat::IESpawnBoulder() {
  const float seconds = animController->ClipLength(rollClip);
  animController->SetTrigger("Roll");
  lane = AOEIndicatorHelper::InstantiateAOEIndicator(*spawnPoint, AOEIndicatorType::LONG, laneRadius, LengthOfLane(),
                                                     seconds);
  if (SoundManager::instance && IsHeardAt(node->Position()))
    SoundManager::instance->PlaySingleSound(rollSound, rumbleVolume);
  co_await Seconds(seconds);
  // Checked again, because the tower may have lost its right to attack during the wait.
  if (!_boulderPrefab || !MayAttack()) co_return;
  Copy(_boulderPrefab, spawnPoint->Position(), spawnPoint->Rotation(), CoreBattleSceneStuff::EnvironmentRoot())
      ->Get<Boulder>()
      ->Init(*this, buildingConfig.attackDamage);
}

float Ziggurat::LengthOfLane() const {
  // Probes in steps of one metre and stops at the first point without ground: if that is at 7
  // metres, the lane is 7 long. A range of 7.5 with ground all along gives 8, and the least is 1.
  float length = 1;
  while (length < buildingConfig.ConvertAttackRange() &&
         NearestGround(spawnPoint->Position() + spawnPoint->Forward() * length, Boulder::rollsWithin))
    ++length;
  return length;
}

void Ziggurat::OnDisable() {
  BaseTower::OnDisable();
  // Otherwise a tower disabled in the middle of a roll would leave its mark on the ground.
  if (lane) lane->Destroy();
}

}  // namespace Varnholt
