/*
 * Swaps stages in the battle scene. ChangeStage sets the battle to LOADING, clears the old map,
 * waits a frame, lets the virtual LoadMap bring the new one, then sets up the confiner and, where
 * a PVEManager exists, the music. LoadCurrentMap drops Cancelled and hands other failures to
 * GiveUpStage, which offers Retry, and that leads back to LoadCurrentMap behind a new fade.
 */
#include "game/pve/pve_map_loader.h"

#include "game/battle/battle_controller.h"
#include "game/battle/battle_scene_loader.h"
#include "game/battle/cameras/battle_camera_confiner.h"
#include "game/battle/cameras/cam_mode_config.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/buildings/base_building.h"
#include "game/core/scenes/transition_fx.h"
#include "game/map/themes/theme_config.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_manager.h"

namespace Varnholt {

Task<> PVEMapLoader::LoadCurrentMap() {
  try {
    co_await ChangeStage();
  } catch (const Cancelled&) {
  } catch (...) {
    if (IsAlive()) GiveUpStage(std::current_exception());
  }
}

void PVEMapLoader::GiveUpStage(std::exception_ptr error) {
  // Being static, it looks for the loader itself; without one there is nothing to retry with.
  auto* loader = Find<PVEMapLoader>();
  if (!loader) return BattleSceneLoader::GiveUp(error);
  BattleController::instance->ChangeGameState(BattleState::LOADING);
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
  BattleSceneLoader::GiveUp(error, {loader, &PVEMapLoader::Retry});
}

void PVEMapLoader::Retry() {
  TransitionFX::Instance()->StartFade({this, [this] { LoadCurrentMap(); }});
}

Task<> PVEMapLoader::ChangeStage() {
  BattleController::instance->ChangeGameState(BattleState::LOADING);
  BattleController::instance->hasGate = false;
  ClearCurrentMap();
  if (CamModeConfig::instance) CamModeConfig::instance->ForgetBoss();
  co_await NextFrame();  // the old map has run its last hooks
  if (!IsAlive()) co_return;
  co_await LoadMap();
  if (const auto& stuff = CoreBattleSceneStuff::instance; stuff && stuff->confiner) stuff->confiner->Init();
  if (PVEManager::Exists()) co_await StartMusic();
}

Task<> PVEMapLoader::LoadMap() {
  return PVEManager::Instance()->ChangeState(PVEDataManager::GetCurrentRPGRound().mapType);
}

Task<> PVEMapLoader::StartMusic() {
  // Read before the wait, so the music is that of the stage just loaded, even if the profile has
  // moved on when stopMusic is lifted.
  const DataRound round = PVEDataManager::GetCurrentRPGRound();
  co_await While([this] { return IsAlive() && stopMusic; });
  if (IsAlive()) PVEManager::Instance()->PlayMusic(round);
}

void PVEMapLoader::ClearCurrentMap() {
  // Marked before any node is destroyed, so whatever runs on destruction can already read the
  // flag.
  for (BaseBuilding* building : FindAll<BaseBuilding>()) building->isUnloading = true;
  Node* ofMode = BattleUIManager::instance ? BattleUIManager::instance->SpecifyUI() : nullptr;
  for (Node* parent : {CoreBattleSceneStuff::EnvironmentRoot(), ofMode})
    if (parent)
      for (Node* child : parent->Children()) Destroy(child);
}

}  // namespace Varnholt
