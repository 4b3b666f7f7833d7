/*
 * Wakes a section of the map once, either when a hero touches its trigger during play or when its
 * guards are all cleared. OnStart ties the managers to the land and sets the guards going. Both
 * ways lead to Activate, which sends the units after the squad and starts the waves.
 */
#include "game/pve/stages/campaign_land.h"

#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/stages/spawn_group_manager.h"

namespace Varnholt {

std::vector<SpawnGroupManager*> CampaignLand::Managers() const {
  std::vector<SpawnGroupManager*> managers;
  for (const Ref<SpawnGroupManager>& manager : {guards, spawnGroupManager})
    if (manager) managers.push_back(manager.Get());
  return managers;
}

void CampaignLand::OnStart() {
  for (SpawnGroupManager* manager : Managers()) manager->Land = this;
  if (!guards) return;
  guards->onAllGroupCleared.Add(this, &CampaignLand::Activate);
  guards->StartSpawn();
}

void CampaignLand::OnContactStay(Collider& other) {
  if (!_isActiveRpg && BattleController::IsGamePlaying() && other.Get<BaseHeroController>()) Activate();
}

void CampaignLand::Activate() {
  // The flag is set and its old value tested in one step, so the second of the two ways changes
  // nothing.
  if (std::exchange(_isActiveRpg, true)) return;
  RaiseToAllTower();
  if (spawnGroupManager) spawnGroupManager->StartSpawn();
}

void CampaignLand::RaiseToAllTower() {
  for (SpawnGroupManager* manager : Managers()) manager->FollowCharacter();
}

// A land with no managers counts as cleared, since all_of holds for an empty list.
bool CampaignLand::IsCleared() const { return std::ranges::all_of(Managers(), &SpawnGroupManager::IsCleared); }

void CampaignLand::StopAllGroupSpawnOnEndGame() {
  if (auto* trigger = Get<Collider>()) trigger->SetEnabled(false);
  for (SpawnGroupManager* manager : Managers()) manager->StopAllGroupSpawnOnEndGame();
}

}  // namespace Varnholt
