#include "game/pve/defence/defender_mode_manager.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/backend/qov_app.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/map/themes/theme_config.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

constexpr int mostRounds = 50;

Node* DefenderModeManager::EnvironmentRoot() const { return CoreBattleSceneStuff::EnvironmentRoot(); }

void DefenderModeManager::OnStart() {
  if (GameEventManager::Exists()) GameEventManager::Instance()->openGameModeTab = true;
}

void DefenderModeManager::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::H)) heroChange->SetActive(!heroChange->IsActive());
}

Task<> DefenderModeManager::LoadMap(Ref<ThemeConfig> themeConfig) {
  const int levelToSave = std::clamp(PVEDataManager::GetDefenderLevelToSave(), 1, mostRounds);
  Node* map = co_await InSceneAssetManager::Instance()->LoadAssetAsync(mapReference);
  if (!IsAlive()) throw Cancelled();
  state = Copy(*map, Vec3(0), Quat(1, 0, 0, 0), EnvironmentRoot())->Get<DefenderGameState>();
  state->spawnGroupManagers.clear();
  for (int i = 0; i < levelToSave; ++i) state->spawnGroupManagers.emplace_back(co_await GetDefenderRoundObject(i));
  co_await state->LoadMap(themeConfig);
  if (IsAlive() && numSkillAtStart > 0 && BattleUIManager::instance)
    BattleUIManager::instance->ShowChooseMultipleSkill(numSkillAtStart, false);
}

Task<SpawnGroupManager*> DefenderModeManager::GetDefenderRoundObject(int index) {
  const int round = Qov::QovApp::Instance().profile->ClampDefenderRound() + index - 1;
  const std::string key = PVEDataManager::GetDefenderRoundData(round).mapName;
  Node* waves = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(key);
  if (!IsAlive() || !state) throw Cancelled();
  auto* manager = Copy(*waves, state->node)->Get<SpawnGroupManager>();
  if (!manager) throw std::runtime_error("the round " + key + " has no SpawnGroupManager");
  co_return manager;
}

}  // namespace Varnholt
