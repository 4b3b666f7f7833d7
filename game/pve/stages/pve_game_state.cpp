#include "game/pve/stages/pve_game_state.h"

#include "engine/graphics/meshes/static_batch.h"
#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/stages/spawn_group_manager.h"

namespace Varnholt {

constexpr int dockingTime = 500;  // milliseconds

void PVEGameState::CancelWhenGone() const {
  if (!IsAlive()) throw Cancelled();
}

void PVEGameState::CollectInfoMap() {
  for (BaseSpawnGroup* group : node->GetAllInChildren<BaseSpawnGroup>(true)) {
    spawnGroups.push_back(group);
    group->spawnGroupId = int(spawnGroups.size());
  }
}

void PVEGameState::BuildNavMesh() {
  if (auto* surface = Get<NavSurface>()) surface->Build();
}

Task<> PVEGameState::LoadMap() {
  BattleController::instance->LoadOldData();
  co_await NextFrame();  // the map has started, and has its ground
  CancelWhenGone();
  co_await RegisterMonsterPool();
  CancelWhenGone();
  co_await InitState();
  CancelWhenGone();
  co_await SetSpawnPos();
  CancelWhenGone();
  StartState();
}

Task<> PVEGameState::RegisterMonsterPool() {
  MonsterPoolConfig config;
  for (SpawnGroupManager* spawner : node->GetAllInChildren<SpawnGroupManager>()) {
    const Map<std::string, int> sizes = co_await spawner->GetDictMonsterSizes();
    CancelWhenGone();
    for (const auto& [key, size] : sizes) config.dictMonsterSizes[key] += size;
  }
  co_await EnemySpawner::instance->Register(std::move(config));
}

Task<> PVEGameState::InitState() { co_return; }

Task<> PVEGameState::SetSpawnPos() {
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  squad->SetAgentState(false);
  squad->CheckAndShowAllHero();
  co_await Until([&] { return !IsAlive() || squad->IsFactoryInited(); });
  CancelWhenGone();
  squad->SetStartPos(spawnPoint->Position());
  squad->ForceSetCamFollowTarget(spawnPoint->Position());
  BattleController::instance->CheckLevel();
  if (TransitionFX::Exists())
    TransitionFX::Instance()->EndFade({this, [this] { ShowStartGame(); }});
  else
    ShowStartGame();
}

void PVEGameState::StartState() {
  BatchStatic(*node);
  if (BattleStartVFXManager::instance) BattleStartVFXManager::instance->numSkillAtStart = numSkillAtStart;
}

Task<> PVEGameState::ShowStartGame() {
  const Ref<BattleController> battle = BattleController::instance;
  battle->CheckApplyBattleStartCardRelicEffect();
  co_await Until([&] { return !IsAlive() || battle->CompletedApplyRelicCardEffect(); });
  if (!IsAlive()) co_return;
  if (SoundManager::instance) SoundManager::instance->PlayShipDocking1();
  co_await Delay(dockingTime);
  if (IsAlive()) battle->CheckShowStartGame();
}

}  // namespace Varnholt
