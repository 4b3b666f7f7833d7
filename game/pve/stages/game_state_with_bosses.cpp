/*
 * Gathers the boss spawners of a map, fits them to the battle design, and offers the steps of the
 * bosses' introduction to the stages built on it. CollectInfoMap must run first, since the numbers
 * it gives are the keys by which LoadLevelDesign finds its records and ExportLevelDesign writes
 * them. In the introduction, CreateIntro has to finish before ShowIntro uses its result, and the
 * bosses should be ready by then, which WaitForBosses sees to.
 */
#include "game/pve/stages/game_state_with_bosses.h"

#include "engine/assets/text_asset.h"
#include "engine/format/number.h"
#include "game/battle/battle_controller.h"
#include "game/battle/boss_intro.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/monsters/base_monster.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/spawning/base_spawn_group.h"
#include "game/pve/stages/spawning/boss_spawner.h"

namespace Varnholt {

constexpr float bossRestsFor = 2;  // seconds after its introduction

void GameStateWithBosses::CollectInfoMap() {
  PVEGameState::CollectInfoMap();
  for (BossSpawner* spawner : node->GetAllInChildren<BossSpawner>(true)) {
    bossSpawners.push_back(spawner);
    // Taken after the spawner is added, so the first gets 1. Inactive spawners are counted too, so
    // switching one off does not shift the numbers of the others.
    spawner->spawnGroupId = int(bossSpawners.size());
    spawner->waitsForMap = true;
    // A record in the design later replaces this sum: level 5 with 2 added becomes 7, but a record
    // that says 6 makes it 6.
    if (const auto* units = CustomDataMonster()) spawner->level += units->addedLevels;
  }
}

std::vector<BossSpawner*> GameStateWithBosses::ActiveSpawners() const { return node->GetAllInChildren<BossSpawner>(); }

// ---- the battle design

Task<> GameStateWithBosses::LoadLevelDesign(const MapLevelDesignDto& mapInfo) {
  co_await PVEGameState::LoadLevelDesign(mapInfo);
  for (const Ref<BossSpawner>& spawner : bossSpawners) {
    const auto record = std::ranges::find(mapInfo.bossSpawners, spawner->spawnGroupId, &BossSpawnerDto::spawnGroupId);
    // A spawner without a record keeps the level and settings that it has on the map.
    if (record == mapInfo.bossSpawners.end()) continue;
    spawner->level = record->level;
    // An empty text means no change, so the present settings survive it.
    if (!record->bossConfigJson.empty()) spawner->bossConfigJson = TextAsset::From(record->bossConfigJson);
  }
}

void GameStateWithBosses::ExportLevelDesign(MapLevelDesignDto& mapInfo) const {
  PVEGameState::ExportLevelDesign(mapInfo);
  for (const Ref<BossSpawner>& spawner : bossSpawners) {
    // A spawner without a valid monster is reported and left out. The rest keep their numbers,
    // since each record carries its own.
    if (!AssetExists<Node>(spawner->monsterRef.Key())) {
      LogError(Format("Please check {0} boss group, null monsterRef", {spawner->spawnGroupId}));
      continue;
    }
    mapInfo.bossSpawners.push_back({BaseSpawnGroup::CharacterIdOf(GetAsset<Node>(spawner->monsterRef.Key())),
                                    spawner->spawnGroupId, spawner->bossConfigJson ? spawner->bossConfigJson->text : "",
                                    spawner->level});
  }
}

// ---- the introduction

void GameStateWithBosses::HoldBosses() {
  for (BossSpawner* spawner : ActiveSpawners()) spawner->Hold();
}

Task<> GameStateWithBosses::CreateIntro() {
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(BattleController::instance->bossIntroRef);
  CancelWhenGone();
  intro = Copy(*model, node)->Get<BossIntro>();
  // Made ahead and hidden, so that showing it later needs no loading.
  intro->node->SetActive(false);
}

Task<> GameStateWithBosses::WaitForBosses() {
  // Also ends when the map goes, so that the line below can cancel the caller. With no active
  // spawners it ends at once.
  co_await Until([this] { return !IsAlive() || std::ranges::all_of(ActiveSpawners(), &BossSpawner::isDoneInit); });
  CancelWhenGone();
}

void GameStateWithBosses::ShowIntro() {
  std::vector<Ref<BaseMonster>> bosses;
  for (const BossSpawner* spawner : ActiveSpawners())
    if (spawner->monsterBoss) bosses.push_back(spawner->monsterBoss);
  intro->Show(std::move(bosses));
}

Task<> GameStateWithBosses::WaitForEndOfIntro() {
  // The introduction hangs below the map's node, so it goes with the map at the latest, and the
  // wait ends.
  co_await While([this] { return bool(intro); });
  CancelWhenGone();
}

Task<> GameStateWithBosses::WaitForEndOfCutScenes() {
  co_await While([this] { return IsAlive() && std::ranges::any_of(ActiveSpawners(), &BossSpawner::IsInCutScene); });
  CancelWhenGone();
}

void GameStateWithBosses::ReleaseBosses() {
  for (BossSpawner* spawner : ActiveSpawners()) spawner->Release(bossRestsFor);
}

}  // namespace Varnholt
