/*
 * Builds the map of the current tower round, gives its spawner the boss of that round, and puts
 * the progress back when the battle is lost. OnWake and OnDestroy add and remove the same listener
 * for the loss. LoadMap fetches all it needs before it copies anything into the scene, then starts
 * the spawner ahead of the state's own loading. The level trigger at the end works by itself, on
 * contact.
 */
#include "game/pve/tower/tower_mode_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/physics/collider.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_mode.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/boss_game_state.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/pve/stages/spawning/boss_spawner.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

using Qov::QovApp;

constexpr int levelsOfTrigger = 10;

void TowerModeManager::OnWake() {
  Singleton::OnWake();
  if (!GameEventManager::Exists()) return;
  GameEventManager& events = *GameEventManager::Instance();
  if (events.onLoose) events.onLoose->AddListener(this, &TowerModeManager::ResetProgress);
  events.openGameModeTab = true;
  events.targetGameMode = BattleMode::Tower;
}

void TowerModeManager::OnDestroy() {
  Singleton::OnDestroy();
  if (GameEventManager::Exists() && GameEventManager::Instance()->onLoose)
    GameEventManager::Instance()->onLoose->RemoveListener(this, &TowerModeManager::ResetProgress);
}

PVEBossFightManager* TowerModeManager::BossFightManager() const { return Get<PVEBossFightManager>(); }

void TowerModeManager::ResetProgress() {
  // The tower level stays as it is, while the second value returns to 1; the changed profile is
  // then synced.
  QovApp::Instance().profile->UpdateCurrentTower(PVEDataManager::GetCurrentTowerLevel().level, 1);
  QovApp::Instance().SyncChangedData();
}

Task<> TowerModeManager::LoadMap() {
  BossFightManager()->ResetData();
  const TowerDataRound round = PVEDataManager::GetCurrentTowerRound();
  const Ref<Node> model = co_await PVEDataManager::GetLevelObjectTower();
  if (!model) throw std::runtime_error("the tower has no map");
  // Stays null when the round names no config, and is handed to the spawner like that.
  Ref<TextAsset> document;
  if (!round.bossConfig.IsEmpty())
    document = co_await InSceneAssetManager::Instance()->LoadAssetAsync<TextAsset>(round.bossConfig);
  // The manager may have gone during the loads; stopping here leaves no stray map in the scene.
  if (!IsAlive()) throw Cancelled();

  _state = Copy(*model, Vec3(0), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot())->Get<BossGameState>();
  BossSpawner& spawner = *_state->node->GetInChildren<BossSpawner>(true);
  // Boss and config replace whatever the map's spawner holds, and must be set before StartSync.
  spawner.monsterRef = round.bossAsset;
  spawner.bossConfigJson = document;
  spawner.StartSync(true);
  co_await _state->LoadMap(mapLoader->themeConfig);
  if (PVEDataManager::IsFirstTowerRound() && BattleStartVFXManager::instance)
    BattleStartVFXManager::instance->numSkillAtStart = numSkillsAtStart;
}

void BossRushLevelTrigger::OnContactEnter(Collider& other) {
  // The tag is tested first, so contact with anything else doesn't use up the trigger. After the
  // first touch by the player _triggered stays true, and further contacts add no levels.
  if (other.node->tag != "Player" || std::exchange(_triggered, true)) return;
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->AddLevel(levelsOfTrigger, true);
}

}  // namespace Varnholt
