/*
 * Spawns the player's heroes, keeps the list of them with the counts of joined and fallen, and
 * follows up their deaths until the fight ends. Begin spawns the team one by one and then sets
 * initialized; CheckAndShowAllHero waits for heroInitialized, restores a continued run and shows
 * the living. Deaths and revivals give the living new slots through ReCalculateFormationPosition,
 * and EndFightWhenAllFell decides whether the battle is over. Much of this runs in tasks that
 * pause, so the factory or a hero may be gone when they go on.
 */
#include "game/heroes/squad/battle_hero_factory.h"

#include "engine/format/number.h"
#include "engine/navigation/nav_agent.h"
#include "engine/scenes/start_now.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/global_game_state_manager.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/service_container.h"
#include "game/devtools/hooks.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_config.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/match_making_manager.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

constexpr int cheatHeroId = 1;
constexpr float relicRevivalDelay = 2;  // seconds
// Milliseconds.
constexpr int pollInterval = 500, showDelay = 500;

// A Ref whose hero is gone counts as not living, so the functions built on this need no null test
// of their own.
static bool Lives(const Ref<BaseHeroController>& hero) { return hero && !hero->IsDead(); }

static Node* ParentOfHeroes() { return BattleController::instance ? BattleController::instance->node : nullptr; }

Heroes BattleHeroFactory::GetAllHeroAlive() const {
  Heroes alive;
  std::ranges::copy_if(heroes, std::back_inserter(alive), Lives);
  return alive;
}

BaseHeroController* BattleHeroFactory::Leader() const {
  const auto first = std::ranges::find_if(heroes, Lives);
  return first == heroes.end() ? nullptr : first->Get();
}

int BattleHeroFactory::GetNumHeroAlive() const { return int(std::ranges::count_if(heroes, Lives)); }

BaseHeroController* BattleHeroFactory::GetHeroNPCInTeam(int id) const {
  auto found = std::ranges::find_if(heroes, [&](const auto& hero) { return hero->isNPC && hero->id == id; });
  return found == heroes.end() ? nullptr : found->Get();
}

// ---- the team arrives

void BattleHeroFactory::OnWake() { config = config->Clone(); }

Task<> BattleHeroFactory::Begin() {
  if (BattleController::IsCheatMode()) {
    // Set before the spawn, because in cheat mode that waits for the sandbox, and
    // CheckAndShowAllHero would be held up as long.
    heroInitialized = true;
    co_await AddHeroToTeamInCheat(cheatHeroId);
  } else {
    co_await InitHeroes();
  }
  if (!IsAlive()) co_return;
  if (heroes.empty()) co_return LeaveWithoutHeroes();
  if (BattleController::IsMode(BattleMode::Pvp)) co_await SetToPvpMapStartPosition();
  if (!IsAlive()) co_return;
  initialized = true;
  // CheckAndShowAllHero may have finished during the wait for the map; inited then keeps the
  // heroes from being hidden again.
  if (GlobalGameStateManager::IsInCampaignTestScene())
    SetAgentState(true);
  else if (!inited)
    HideAllHeroVisual();
}

static HeroList SavedTeam() {
  const auto& services = ServiceContainer::instance;
  if (!services || !services->heroCollectionDataManagementService) return {};
  HeroList team = services->heroCollectionDataManagementService->GetTeamData();
  std::erase(team, nullptr);
  return team;
}

Task<> BattleHeroFactory::InitHeroes() {
  HeroList team = SavedTeam();
  // Entries with the id -1 still count here. Of four entries with one such and one that fails to
  // load, numHero ends at 2, and the two who came get the slots of a pair.
  int total = int(team.size());
  for (int i = 0; i < total && IsAlive(); ++i)
    if (team[i]->id != -1) co_await SpawnHero(team[i]->id, team[i]->level, team[i]->limitBreak, total, i);
  if (!IsAlive()) co_return;
  if (numHero < total) ReCalculateFormationPosition();  // no gaps for those who didn't come
  heroInitialized = true;
}

Task<> BattleHeroFactory::SpawnHero(int id, int level, GameLimitBreak limitBreak, int total, int index) {
  // Counted before loading starts; the catch block takes it back if the hero doesn't make it.
  ++numHero;
  Vec3 offset(0);
  BaseHeroController* hero = nullptr;
  try {
    // Inside the try because it throws when there is no formation for so many; that hero then
    // stays out like one who can't be loaded.
    offset = config->CalculateFormationPosition(total, index);
    // Runs before the hero's Init, so she is already in the list while Init works.
    OnInit join = [this](BaseHeroController& made) { heroes.push_back(&made); };
    hero = co_await InstantiateHero(id, level, limitBreak, ParentOfHeroes(), false, join);
  } catch (...) {
    // The Cancelled thrown when the battle is gone also lands here, and then no member may be
    // touched.
    if (!IsAlive()) co_return;
    LogError("while hero " + std::to_string(id) + " joined the battle", std::current_exception());
    // When Init fails, InstantiateHero destroys the copy, which leaves an empty entry in the list.
    std::erase_if(heroes, [](const auto& listed) { return !listed; });
    --numHero;
    co_return;
  }
  // The offset is relative to the squad's middle: added to the node's position for the place in
  // the world, but stored as it is for the slot.
  hero->PlaceOnGround(node->Position() + offset);
  hero->heroMovementInGroupController->formationPosition = offset;
  hero->ToggleCollider(true);
  if (BattleController::IsCheatMode()) co_await ShowInCheatMode(hero);
}

Task<> BattleHeroFactory::ShowInCheatMode(Ref<BaseHeroController> hero) {
  co_await Until([&] { return !hero || DevTools::IsSandbox(); });
  if (!hero) co_return;
  DevTools::LoadListSkillHero(heroes);
  hero->Agent()->SetEnabled(true);
}

Task<BaseHeroController*> BattleHeroFactory::InstantiateHero(int id, int level, GameLimitBreak limitBreak,
                                                             Ref<Node> parent, bool isNPC, OnInit onInit) {
  const HeroDataEntry* entry = heroDataManager->GetEntryById(id);
  if (!entry) throw std::runtime_error("no hero has the id " + std::to_string(id));
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(entry->inGameRef);
  if (!IsAlive()) throw Cancelled();
  Log(Format("InstantiateHero {0}: {1} - {2}", {id, model->name, level}));
  Ref<BaseHeroController> original = model->Get<BaseHeroController>();
  if (!original) throw std::runtime_error(model->name + " has no BaseHeroController");
  BaseHeroController* hero = Copy(original);
  try {
    if (onInit) onInit(*hero);
    hero->isNPC = isNPC;
    hero->Init(id, level, limitBreak, attackChecker.Get(), isNPC);
  } catch (...) {
    // Without this a half-made hero would stay in the scene, since the caller gets only the
    // exception and no pointer.
    Destroy(hero->node);
    throw;
  }
  hero->node->SetParent(parent.Get());
  StartNow(*hero->node);  // she may be struck, act and learn from now on
  co_return hero;
}

// The button of the message has no action of its own; the way home is taken at once, without
// waiting for it.
void BattleHeroFactory::LeaveWithoutHeroes() {
  LogError("No hero could join the battle");
  if (const auto& box = NotificationController::instance)
    box->Initialize()
        .SetErrorTitle()
        .SetText(Localized("NOTIF_HEROES_NOT_LOADED"))
        .WithYesButton(Localized("OK"), nullptr)
        .Show();
  if (BattleController::instance) SceneLoaderHelper::LoadSceneAddictive("UI_Home", true);
}

// Takes in a hero made by InstantiateHero. Nothing tests whether she is already listed, so a
// second call would count her twice.
void BattleHeroFactory::AddHero(BaseHeroController& hero) {
  ++numHero;
  hero.node->SetParent(ParentOfHeroes());
  hero.ToggleCollider(true);
  hero.Agent()->SetEnabled(true);
  heroes.push_back(&hero);
  ReCalculateFormationPosition();
}

Task<> BattleHeroFactory::CheckAndShowAllHero() {
  if (inited) co_return;
  while (IsAlive() && !heroInitialized) co_await Delay(pollInterval);
  if (!IsAlive()) co_return;
  // Comes before the showing, which passes over the dead, so those who fell earlier in the run
  // stay unseen.
  CheckLoadOldHeroData();
  if (leaderVirtual) leaderVirtual->PlaceOnGround(node->Position());
  co_await Delay(showDelay);
  if (!IsAlive()) co_return;
  ShowAllHeroVisual();
  inited = true;
}

// ---- a continued run

void BattleHeroFactory::CheckLoadOldHeroData() {
  if (BattleController::IsMode(BattleMode::Campaign) && PVEDataManager::CurrentData().IsUnderWay()) LoadOldData();
}

void BattleHeroFactory::LoadOldData() {
  const PVEPlayerData& run = PVEDataManager::CurrentData();
  const std::array saved = {run.hero1Data, run.hero2Data, run.hero3Data};
  for (const auto& hero : heroes) {
    const auto found = std::ranges::find(saved, hero->id, &HeroDataBattle::heroId);
    // A hero without a saved record keeps her fresh state, unless the whole squad had fallen; then
    // she gets an empty record and is marked dead below.
    if (found == saved.end() && !run.hasFallen) continue;
    HeroDataBattle data = found == saved.end() ? HeroDataBattle() : *found;
    data.isDead |= run.hasFallen;
    SetPreviousHeroState(data, *hero);
  }
  ReCalculateFormationPosition();
  // An empty list also has nobody alive, and would otherwise pass for a defeat.
  if (!heroes.empty()) EndFightWhenAllFell();
}

void BattleHeroFactory::SetPreviousHeroState(const HeroDataBattle& data, BaseHeroController& hero) {
  // The test of IsDead keeps a hero from being counted twice when the state is applied again. Zero
  // health counts as dead even without the flag.
  if (!hero.IsDead() && (data.isDead || data.heroCurrentHp <= 0)) {
    hero.SetDeadNotSpawn();
    ++numHeroDie;
  }
  if (data.heroMaxHP > 0) hero.SetCurrentHp(hero.IsDead() ? 0 : data.heroCurrentHp, data.heroMaxHP, false);
}

// ---- places

void BattleHeroFactory::ReCalculateFormationPosition() {
  Heroes alive = GetAllHeroAlive();
  if (alive.empty()) return;
  // Slots are numbered among the living only: when the second of four falls, the others become 0,
  // 1 and 2 of a formation of three.
  int index = 0;
  for (const auto& hero : alive) {
    Vec3 offset = config->CalculateFormationPosition(int(alive.size()), index++);
    hero->heroMovementInGroupController->formationPosition = offset;
  }
  if (leaderVirtual) node->SetPosition(leaderVirtual->Position());
}

Task<> BattleHeroFactory::SetToPvpMapStartPosition() {
  // Also ends when the factory is gone, as the map might then never be ready; the next line tells
  // the two cases apart.
  co_await Until([&] { return !IsAlive() || (PvPMapManager::Exists() && PvPMapManager::Instance()->isInitialized); });
  if (IsAlive()) SetGroupPos(PvPMapManager::Instance()->playerSpawnPos);
}

void BattleHeroFactory::SetGroupPos(Vec3 pos) {
  node->SetPosition(pos);
  // The virtual leader must move first, because ReCalculateFormationPosition puts the node where
  // that leader stands and would otherwise undo the move.
  if (leaderVirtual) leaderVirtual->PlaceOnGround(pos);
  ReCalculateFormationPosition();
  for (const auto& hero : heroes) hero->SetDefaultFormationPos(node->Position());
}

void BattleHeroFactory::HideAllHeroVisual() {
  areHeroesShown = false;
  for (const auto& hero : heroes) hero->HideVisual();
}

void BattleHeroFactory::ShowAllHeroVisual() {
  areHeroesShown = true;
  for (const auto& hero : GetAllHeroAlive()) hero->ShowVisual();
}

void BattleHeroFactory::SetAgentState(bool state) {
  for (const auto& hero : GetAllHeroAlive()) hero->Agent()->SetEnabled(state);
}

// ---- deaths

void BattleHeroFactory::HeroDie(BaseHeroController& hero) {
  ++numHeroDie;
  if (BattleController::instance) {
    LogFirstHeroDie(hero);
    // Has to come before EndFightWhenAllFell, which holds back while isRelicRevivalPending is set.
    // Otherwise the death of the last hero would end the fight before the relic could help.
    if (!hero.isNPC) FirstHeroDie(&hero);
    BattleController::instance->battleEventLogging->LogCharacterDiedEvent(hero, numHero - numHeroDie);
  }
  ReCalculateFormationPosition();
  EndFightWhenAllFell();
}

void BattleHeroFactory::HeroRevival() {
  --numHeroDie;
  ReCalculateFormationPosition();
}

void BattleHeroFactory::LogFirstHeroDie(const BaseHeroController& hero) {
  // The flag is set even if there is no collection to read from, so a later death isn't logged as
  // the first. The caller has already made sure that the battle exists.
  if (std::exchange(hasLoggedFirstDeath, true) || !HeroCollectionManager::Exists()) return;
  const BattleController& battle = *BattleController::instance;
  const HeroCollectionManager& collection = *HeroCollectionManager::Instance();
  CoreAnalytic::Parameters parameters{{EventParam::game_number, battle.gameNumber},
                                      {EventParam::attacker_power, collection.GetTeamPower()}};
  MatchMakingManager::AddOpponentParams(parameters);
  parameters[EventParam::die_time] = battle.timePlay;
  parameters[EventParam::hero_name] = collection.GetHeroData(hero.id)->name;
  CoreAnalytic::SafeLogEvent(false, EventName::first_hero_die, parameters);
}

Task<> BattleHeroFactory::FirstHeroDie(Ref<BaseHeroController> hero) {
  // The first death uses up the chance whether or not the relic is owned; one gained later revives
  // nobody.
  if (std::exchange(hasApplyRelicRevivalEffect, true) || !RelicDatabase::RootData().revivalFirstHeroDie) co_return;
  isRelicRevivalPending = true;
  co_await Seconds(relicRevivalDelay);
  if (!IsAlive() || BattleController::IsDecided()) co_return;
  // Holds Refs, since the panel may call this after the factory or the hero is gone.
  auto revive = [factory = Ref(this), hero] {
    if (!factory) return;
    // Must be cleared before the check at the end, which would return at once. That check catches
    // up on deaths during the wait, in case nobody stands even now.
    factory->isRelicRevivalPending = false;
    if (hero) hero->Revival(RelicDatabase::RootData().revivalFirstHeroHPRate);
    factory->EndFightWhenAllFell();
  };
  const Ref<RelicCardDB>& cards = RelicDatabase::Instance()->relicCardDB;
  if (!cards || !cards->relicRevivalHero) co_return revive();
  CardActivatePanel::ShowCardActivatePanel(cards->relicRevivalHero->id, "", revive);
}

void BattleHeroFactory::EndFightWhenAllFell() {
  if (!BattleController::instance || isRelicRevivalPending || GetNumHeroAlive() > 0) return;
  if (BattleController::IsMode(BattleMode::Campaign))
    BattleController::instance->CheckRevive();
  else
    BattleController::instance->LoseSquad();
}

// ---- for developers

Task<> BattleHeroFactory::AddHeroToTeamInCheat(int id) {
  int count = int(heroes.size());
  // The newcomer takes the last slot of a team larger by one: with two listed, that is index 2 of
  // 3. The others move only when the slots are worked out anew.
  co_await SpawnHero(id, 1, GameLimitBreak::LB0, count + 1, count);
  if (IsAlive()) ReCalculateFormationPosition();
}

void BattleHeroFactory::AddOrRemoveHeroToTeamInCheat(int id) {
  auto found = std::ranges::find_if(heroes, [&](const auto& hero) { return hero->id == id; });
  if (found == heroes.end())
    BringOnce(id);
  else
    RemoveHeroFromTeam(int(found - heroes.begin()));
}

Task<> BattleHeroFactory::BringOnce(int id) {
  // A hero still loading may not be listed yet, so a second tap would otherwise spawn her twice.
  if (!onTheirWay.Add(id)) co_return;
  co_await AddHeroToTeamInCheat(id);
  onTheirWay.Remove(id);
}

void BattleHeroFactory::RemoveHeroFromTeam(int index) {
  // The cast turns a negative index into a huge one, so a single comparison covers both ends. The
  // last hero can't be removed.
  if (numHero == 1 || heroes.size() == 1 || size_t(index) >= heroes.size()) return;
  --numHero;
  // Keeps numHero - numHeroDie equal to the living: with four joined and one dead, removing the
  // dead one gives 3 and 0.
  if (heroes[index]->IsDead()) --numHeroDie;
  Destroy(heroes[index]->node);
  heroes.erase(heroes.begin() + index);
  ReCalculateFormationPosition();
}

void BattleHeroFactory::Kill(int index) {
  if (size_t(index) < heroes.size()) heroes[index]->Dead();
}

void BattleHeroFactory::DebugDistance() {
  for (const auto& hero : heroes)
    Log(Format("hero {0} - distance: {1}", {hero->node->name, glm::length(hero->Position() - node->Position())}));
}

void BattleHeroFactory::ToggleAllAttackChecker() {
  isShowAttackChecker = !isShowAttackChecker;
  CharacterGroupController::instance->ToggleAttackChecker(isShowAttackChecker);
}

}  // namespace Varnholt
