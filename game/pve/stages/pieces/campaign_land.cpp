/*
 * Tracks who lives in one section of the map, wakes them when the squad enters, and opens the way
 * on once they are gone. Units report their end through OnUnitDestroyed and the spawn managers
 * through onAllGroupCleared; both lead to CheckLandCleared. Activate and OpenWay each guard
 * themselves with a flag, as several paths lead to them.
 */
#include "game/pve/stages/pieces/campaign_land.h"

#include "engine/animation/clip_player.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/stages/pve_game_state.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

constexpr float barrierSinksIn = 1;  // seconds
constexpr float landRim = 0.001f;    // metres that turning may cost

std::vector<SpawnGroupManager*> CampaignLand::Managers() const {
  std::vector<SpawnGroupManager*> managers;
  for (const Ref<SpawnGroupManager>& manager : {guards, spawnGroupManager})
    if (manager) managers.push_back(manager.Get());
  return managers;
}

bool CampaignLand::Contains(Vec3 position) const {
  const auto* box = Get<BoxCollider>();
  if (!box) return false;
  // Undoes position, rotation and scale, so that the point can be compared with the box's own half
  // sizes. A side of 10 takes in -5.001 to 5.001 from its centre; y is never tested.
  const Vec3 inside = glm::inverse(node->Rotation()) * (position - node->Position()) / node->Scale() - box->Center();
  return std::abs(inside.x) <= box->Size().x / 2 + landRim && std::abs(inside.z) <= box->Size().z / 2 + landRim;
}

void CampaignLand::OnWake() {
  if (!clearToUnlockNextLand) return;
  if (bridgeToNextLand) bridgeToNextLand->SetActive(false);
  if (gate) gate->node->SetActive(true);
}

void CampaignLand::OnStart() {
  // The map's lists are emptied before they are added again. Otherwise OnAddTowerOnRuntime would
  // find each tower already listed and return without attaching its listener.
  for (const Ref<BaseBuilding>& tower : std::exchange(listTowers, {}))
    if (tower) OnAddTowerOnRuntime(*tower);
  for (const Ref<BaseMonster>& monster : std::exchange(listMonsters, {}))
    if (monster) OnAddMonsterOnRuntime(*monster);
  if (guards) guards->onAllGroupCleared.Add(this, &CampaignLand::Activate);
  for (SpawnGroupManager* manager : Managers()) {
    manager->Land = this;
    manager->onAllGroupCleared.Add(this, &CampaignLand::CheckLandCleared);
  }
  // Spawning starts last, when the managers know their land and the listeners are attached.
  if (guards) guards->StartSpawn();
}

// ---- who lives here

void CampaignLand::AddEnemy(BaseMonster& monster) { listMonsters.push_back(&monster); }

void CampaignLand::OnAddTowerOnRuntime(BaseBuilding& tower) {
  if (!tower.isCalculateToTotalDamage || std::ranges::count(listTowers, Ref(&tower))) return;
  listTowers.push_back(&tower);
  // OnRemoveOnRuntime leaves the listener attached, so a tower that comes back would otherwise
  // report its end twice.
  tower.RemoveDestroyListener(this, &CampaignLand::OnUnitDestroyed);
  tower.AddDestroyListener(this, &CampaignLand::OnUnitDestroyed);
}

void CampaignLand::OnAddMonsterOnRuntime(BaseMonster& monster) {
  if (std::ranges::count(listMonsters, Ref(&monster))) return;
  listMonsters.push_back(&monster);
  monster.RemoveDestroyListener(this, &CampaignLand::OnUnitDestroyed);
  monster.AddDestroyListener(this, &CampaignLand::OnUnitDestroyed);
}

void CampaignLand::OnRemoveOnRuntime(BaseBuilding& tower) { hasLostUnits |= std::erase(listTowers, Ref(&tower)) > 0; }

void CampaignLand::OnRemoveMonsterRuntime(BaseMonster& monster) {
  hasLostUnits |= std::erase(listMonsters, Ref(&monster)) > 0;
}

// ---- the squad walks in

void CampaignLand::OnContactStay(Collider& other) {
  if (_isActiveRpg || !BattleController::IsGamePlaying()) return;
  const auto* hero = other.Get<BaseHeroController>();
  if (hero && std::ranges::count(BattleController::ListHeroesAll(), hero, &Ref<BaseHeroController>::Get)) Activate();
}

void CampaignLand::Activate() {
  if (std::exchange(_isActiveRpg, true)) return;
  RaiseToAllTower();
  if (spawnGroupManager && !BattleController::instance->hasGate) spawnGroupManager->StartSpawn();
  // Removal by the OnRemove methods runs no check. If the last unit was taken away that way, no
  // destroy event would follow, so the land is checked here.
  if (hasLostUnits) CheckLandCleared();
}

void CampaignLand::RaiseToAllTower() {
  for (const Ref<BaseBuilding>& tower : listTowers)
    if (tower) tower->FollowCharacter();
  for (const Ref<BaseMonster>& monster : listMonsters)
    if (monster) monster->ForceFollowCharacter();
  for (SpawnGroupManager* manager : Managers()) manager->FollowCharacter();
}

// ---- it is cleared

bool CampaignLand::IsCleared() const {
  // With no managers all_of holds, so towers and monsters alone decide.
  return listTowers.empty() && listMonsters.empty() && std::ranges::all_of(Managers(), &SpawnGroupManager::IsCleared);
}

void CampaignLand::OnUnitDestroyed(IDamageable* unit) {
  std::erase_if(listTowers, [&](const Ref<BaseBuilding>& tower) { return !tower || tower.Get() == unit; });
  // Unlike an emptied tower reference, an emptied monster reference stays listed. A boss that came
  // through AddEnemy without a listener therefore keeps the land uncleared even after its object
  // is gone.
  std::erase_if(listMonsters, [&](const Ref<BaseMonster>& monster) { return monster ? monster.Get() == unit : false; });
  CheckLandCleared();
}

void CampaignLand::CheckLandCleared() {
  if (!IsCleared()) return;
  OpenWay();
  onCleared();
}

void CampaignLand::OpenWay() {
  // The flag is tested last, so it is set only where there is something to open. After that, a
  // second call from CheckLandCleared or the end of the game does nothing.
  if (!clearToUnlockNextLand || (!gate && !bridgeToNextLand) || std::exchange(isWayOpen, true)) return;
  if (bridgeToNextLand) bridgeToNextLand->SetActive(true);
  if (gate) gate->Play("DungeonGate_Closed");
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Stage_WayOpens.ogg");
  After("RemoveBarrier", barrierSinksIn);
}

void CampaignLand::RemoveBarrier() {
  // Destroyed at once, so that the barrier is gone before the navigation mesh is built and the new
  // mesh can run through its place.
  if (gate) DestroyNow(gate->node);
  if (auto* state = node->GetInParents<PVEGameState>()) state->BuildNavMesh();
}

void CampaignLand::StopAllGroupSpawnOnEndGame() {
  // With the trigger off, no contact can activate the land any more.
  if (auto* trigger = Get<Collider>()) trigger->SetEnabled(false);
  for (SpawnGroupManager* manager : Managers()) manager->StopAllGroupSpawnOnEndGame();
  OpenWay();  // the gate may lie behind it, and waves that were stopped are never cleared
}

}  // namespace Varnholt
