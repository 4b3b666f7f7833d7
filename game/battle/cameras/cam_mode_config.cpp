/*
 * Chooses the lens for the kind of battle and hands it to the boss camera while a boss is there.
 * SetBoss remembers the lens and sets the targets, and ForgetBoss undoes both. The change itself
 * waits in a routine until mode and stage can be read.
 */
#include "game/battle/cameras/cam_mode_config.h"

#include "engine/cameras/virtual_camera.h"
#include "engine/graphics/camera.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/boss_cam_fov_controller.h"
#include "game/data/tables/level_configs.h"
#include "game/pve/pve_manager.h"

namespace Varnholt {

constexpr float lensDelay = 1;  // seconds

void CamModeConfig::OnStart() {
  occlusionCam->angle = Get<VirtualCamera>()->angle;
  CheckChangeFOV();
}

void CamModeConfig::SetBoss(Node& boss) {
  // A second boss must not overwrite this with a lens already widened for the first.
  if (!lensBeforeBoss) lensBeforeBoss = Get<VirtualCamera>()->angle;
  bossCamFOVController->SetTargets(Get<VirtualCamera>()->follow.Get(), &boss);
  CheckChangeFOV();
}

void CamModeConfig::ForgetBoss() {
  if (!lensBeforeBoss) return;
  // A lens change still waiting would otherwise land after the old lens is back.
  StopAllRoutines();
  bossCamFOVController->SetTargets(nullptr, nullptr);
  Get<VirtualCamera>()->angle = occlusionCam->angle = *std::exchange(lensBeforeBoss, {});
}

void CamModeConfig::CheckChangeFOV() { StartRoutine(IEChangeFOV()); }

Routine CamModeConfig::IEChangeFOV() {
  using Battle = BattleController;
  co_await Seconds(lensDelay);
  co_await Until([] {
    // A campaign's stage is asked about below, so its manager must be ready first.
    if (Battle::IsMode(BattleMode::Campaign)) return PVEManager::Exists() && PVEManager::Instance()->IsDoneInit;
    return Battle::Instantiated();
  });
  const auto& remote = Qov::RemoteConfigSDK::Values();
  if (Battle::IsMode(BattleMode::Tower) || Battle::IsStage(CampaignMapType::Boss)) SetCameraFOV(remote.camFOVBossMode);
  if (Battle::IsMode(BattleMode::Defender) || Battle::IsStage(CampaignMapType::Defender))
    SetCameraFOV(remote.camFOVDefenderMode);
}

void CamModeConfig::SetCameraFOV(float fov) {
  bossCamFOVController->minFOV = fov;
  if (!lensBeforeBoss) Get<VirtualCamera>()->angle = occlusionCam->angle = fov;  // else it glides there
}

}  // namespace Varnholt
