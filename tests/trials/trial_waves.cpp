#include "tests/trials/trial_waves.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/scenes/transition_fx.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/pve/stages/spawning/spawn_group.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

constexpr float trialPackDepth = 2;  // metres from its first row to its last

Task<> TrialWaves::Begin() {
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  ground->Build();
  squad->ForceSetCamFollowTarget(node->Position());
  co_await Until([&] { return !IsAlive() || squad->GetBattleHeroFactory().Initialized(); });
  if (!IsAlive()) co_return;
  squad->SetStartPos(node->Position());
  co_await squad->GetBattleHeroFactory().CheckAndShowAllHero();
  if (!IsAlive()) co_return;
  for (const Ref<BaseHeroController>& hero : squad->ListHeroesAll()) hero->LoadHeroGearSetEffect();
  squad->ToggleAttackChecker(true);
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
  BattleUIManager::instance->StartGame();
  BattleProgressUI::Current()->ToggleTopUIs(true, true, false);
  BattleController::instance->ChangeToPlaying();
  SetRunning(true);
}

void TrialWaves::SetRunning(bool on) {
  if (on) {
    if (!std::exchange(isRunning, true)) StartRoutine(Run());
    return;
  }
  isRunning = false;
  StopAllRoutines();
  for (Node* sent : node->Children()) Destroy(sent);
  EnemySpawner::instance->KillAllOnEndGame();
}

Routine TrialWaves::Run() {
  for (size_t beaten = 0; !waves.empty(); ++beaten) {
    BattleProgressUI::Current()->SetTextObjective("Wave " + std::to_string(beaten + 1));
    const Ref<SpawnGroupManager> wave = &Send(waves[beaten % waves.size()]);
    co_await Until([&] { return wave->IsCleared(); });
    Destroy(wave->node);
  }
}

SpawnGroupManager& TrialWaves::Send(const MonsterPack& pack) {
  Node* sender = NewNode("Pack", node);
  sender->SetActive(false);
  auto* manager = sender->Add<SpawnGroupManager>();
  manager->alwaysChase = true;
  auto* group = NewNode("Group", sender)->Add<SpawnGroup>();
  group->spawnEntries = {{pack.monster}};
  const Vec3 center = BattleController::instance->GetHeroesCenterPoint();
  const float middle = engineRandom.Float(0, 360);
  for (int i = 0; i < pack.count; ++i) {
    const float side = middle + pack.arc * ((float(i) + 0.5f) / float(pack.count) - 0.5f);
    Node* point = NewNode("Point", group->node);
    point->SetPosition(center + TurnAbout(up, side) * forward * (distance + engineRandom.Float(0, trialPackDepth)));
    group->spawnPoints.push_back(point);
  }
  sender->SetActive(true);
  manager->StartSpawn();
  return *manager;
}

std::vector<Ref<BaseMonster>> TrialWaves::Living() {
  std::vector<Ref<BaseMonster>> living;
  for (Node* child : EnemySpawner::instance->node->Children())
    if (auto* monster = child->IsActive() ? child->Get<BaseMonster>() : nullptr; monster && !monster->IsDead())
      living.push_back(monster);
  return living;
}

}  // namespace Varnholt
