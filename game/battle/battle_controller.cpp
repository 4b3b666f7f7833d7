/*
 * Holds the battle's state, its clocks and its lists of monsters and buildings, and decides when a
 * stage has been cleared. OnStart hooks the controller to the global events, OnFrame counts time
 * by state, and ChangeGameState is the way in which the state moves on and listeners hear of it.
 * Monsters and buildings report their end through KillMonster and DestroyBuilding, which lead to
 * CallEndGame when the matching flag is set. The static questions about the squad answer also
 * where there is no squad.
 */
#include "game/battle/battle_controller.h"

#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/results/battle_settlement.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/data/tables/level_configs.h"
#include "game/devtools/hooks.h"
#include "game/economy/battle_fee.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_config.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/map/map_config.h"
#include "game/monsters/base_monster.h"
#include "game/pve/pve_manager.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

constexpr float TIME_BLOCK_USING_SKILL_AFTER_CHOOSE_CARD = 0.5f;  // seconds

void BattleController::OnWake() {
  FastSingleton::OnWake();
  battleEventLogging = Get<BattleEventLogging>();
  if (!battleEventLogging) battleEventLogging = node->Add<BattleEventLogging>();
  settlement = Get<BattleSettlement>();
  if (!settlement) settlement = node->Add<BattleSettlement>();
}

void BattleController::OnStart() {
  if (GameEventManager::Exists()) {
    const GameEventManager& events = *GameEventManager::Instance();
    // These events also bring the controller's own victory or defeat back to it: RaiseVictoryEvent
    // and GameOver raise them, and the reports are written in Victory and Loose.
    if (events.onVictory) events.onVictory->AddListener(this, &BattleController::Victory);
    if (events.onLoose) events.onLoose->AddListener(this, &BattleController::Loose);
    if (events.onCallEndGame) events.onCallEndGame->AddListener(this, &BattleController::CallEndGame);
  }
  CoreAnalytic::SafeLogEvent(false, EventName::battle_scene_appear);
  if (SoundManager::instance) SoundManager::instance->LoadBattleSfx();
  if (RoguelikeRandomRule::Exists()) RoguelikeRandomRule::Instance()->ClearPool();
  // The start time followed by the player's id: two battles of one player differ in the first
  // part, two players who start together in the second.
  chapterId = std::to_string(DateTime::Now().Ticks()) + Qov::QovApp::Instance().id;
  DevTools::BeginChapter();
}

void BattleController::OnFrame() {
  if (battleMode == BattleMode::CHEAT) return;
  if (battleState == BattleState::LOADING) timeLoading += Time::Frame();
  if (battleState == BattleState::PLAYING) {
    timePlay += Time::Frame();
    totalTimePlay += Time::Frame();
  }
  // The team is logged while a stage loads and while a revival is awaited too; only END stops it.
  if (battleState != BattleState::END) battleEventLogging->LogTeamInBattleEvent();
}

void BattleController::OnDestroy() {
  FastSingleton::OnDestroy();
  GameHelper::ResetTimeScale();
  if (SoundManager::instance) SoundManager::instance->UnloadBattleSfx();
  // The events live outside this object, so the listeners that OnStart added would otherwise stay
  // behind after the battle.
  if (GameEventManager::Exists()) GameEventManager::Instance()->ClearAllEvent();
  EventDispatcher::RemoveAllListener(EventID::EndGame);
}

void BattleController::ChangeGameState(BattleState state) {
  // Set before the event is raised, so that listeners who ask IsGamePlaying or IsGameEnd get the
  // new answer.
  battleState = state;
  if (state == BattleState::LOADING) isStarting = false;  // another stage comes, or this one can't be played
  // Runs on each change to PLAYING, not just on the first of a battle.
  if (state == BattleState::PLAYING) BattleFee::Spend();
  GameEventManager::Raise(&GameEventManager::onBattleStateChangeEvent);
}

bool BattleController::IsStage(CampaignMapType mapType) {
  return IsMode(BattleMode::Campaign) && PVEManager::IsMapType(mapType);
}

bool BattleController::IsAddConsumeableCard() {
  return IsMode(BattleMode::Campaign) && !IsStage(CampaignMapType::Boss);
}

const VnUserProfile* BattleController::Standing() {
  // The live profile may already hold the reward, so the one from before the settlement goes
  // first. The result can still be null, and callers have to check it.
  const VnUserProfile* before = instance ? instance->settlement->Before() : nullptr;
  return before ? before : Qov::QovApp::Instance().profile.get();
}

// ---- the squad

const BattleController::Squad& BattleController::ListHeroesAll() {
  // The method returns a reference, so the empty squad must outlive the call.
  static const Squad nobody;
  return CharacterGroupController::instance ? CharacterGroupController::instance->ListHeroesAll() : nobody;
}

BattleController::Squad BattleController::ListHeroesNoNPC() {
  return CharacterGroupController::instance ? CharacterGroupController::instance->ListHeroesNoNpc() : Squad{};
}

bool BattleController::HasHeroDie() {
  return std::ranges::any_of(ListHeroesNoNPC(), [](const auto& hero) { return hero->IsDead(); });
}

bool BattleController::IsAllHeroDie() {
  // Where there is no squad this says true, while HasHeroDie says false: nobody is left, but
  // nobody has died either.
  return !CharacterGroupController::instance || CharacterGroupController::instance->GetNumHeroAlive() == 0;
}

bool BattleController::HasReachMaxBuffSpeed() {
  return CharacterGroupController::instance && CharacterGroupController::instance->Config().HasReachMaxBuffSpeed();
}

bool BattleController::HasReachMaxBuffAtkSpeed() {
  return std::ranges::any_of(ListHeroesNoNPC(),
                             [](const auto& hero) { return hero->GetHeroAttackLogic()->HasReachMaxBuffAtkSpeed(); });
}

bool BattleController::HasReachMaxCritDmgStack() {
  return std::ranges::any_of(ListHeroesNoNPC(),
                             [](const auto& hero) { return hero->GetHeroStasController()->HasReachMaxCritDmgStack(); });
}

Vec3 BattleController::GetHeroesCenterPoint() const {
  if (!CharacterGroupController::instance) return node->Position();
  Heroes alive = CharacterGroupController::instance->GetAllHeroAlive();
  // There is no centre of nobody, so the squad's own node answers, with its own height. With
  // living heroes only x and z follow them, and y stays that of the controller.
  if (alive.empty()) return CharacterGroupController::instance->node->Position();
  Vec3 center = CharacterGroupController::GetCenterOfHeroes(alive);
  return {center.x, node->Position().y, center.z};
}

void BattleController::AddAbilityList(const std::string& cardId) {
  abilityList += abilityList.empty() ? cardId : "," + cardId;
  BlockUsingSkillAfterChooseCard();
}

void BattleController::BlockUsingSkillAfterChooseCard() {
  isBlockUsingSkill = true;
  // A second card starts the wait anew. With cards at 0 and 0.3 seconds skills come back at 0.8;
  // without this line the first call would free them at 0.5.
  CancelCalls("AllowUsingSkill");
  After("AllowUsingSkill", TIME_BLOCK_USING_SKILL_AFTER_CHOOSE_CARD);
}

// ---- monsters

void BattleController::AddListMonster(BaseMonster& monster) { listMonsters.push_back(&monster); }

void BattleController::KillMonster(BaseMonster& monster) {
  // Entries whose monster no longer exists go as well, or they would keep the list from ever
  // becoming empty.
  std::erase_if(listMonsters, [&](const Ref<BaseMonster>& listed) { return !listed || listed == &monster; });
  if (!listMonsters.empty()) return;
  // The callback is copied first, so it may replace or clear onClearMonsters while it runs. It may
  // also add monsters, which is why the list is looked at again before the stage ends.
  if (auto tell = onClearMonsters) tell();
  if (endGameByClearMonsters && listMonsters.empty()) CallEndGame();
}

void BattleController::PlayDefeatVFX(Vec3 position) { VFXPoolManager::SpawnVFXSafe(defeatVFX, position); }

void BattleController::SetKillCount(int count) {
  killCount = count;
  if (auto* bar = BattleProgressUI::Current()) bar->UpdateTextKillCount(count);
}

// ---- buildings

void BattleController::CheckLevel() {
  buildings.clear();
  float health = 0;
  for (BaseBuilding* building : FindAll<BaseBuilding>()) {
    buildings.push_back(building);
    // Such a building is listed but adds neither health nor damage. With 300 and 200 that count
    // and 100 that doesn't, the total is 500.
    if (!building->isCalculateToTotalDamage) continue;
    health += building->CurrentHealth();
    // Taken off before it is added, so that a second CheckLevel doesn't count each hit twice.
    building->onHPLoss.RemoveAll(this);
    building->onHPLoss.Add(this, &BattleController::MinusBuildingHP);
  }
  totalBuildingHPReference.SetValue(health);
  buildingDamagedAmountReference.SetValue(0);
}

void BattleController::MinusBuildingHP(int damage) {
  buildingDamagedAmountReference.SetValue(buildingDamagedAmountReference.Value() + float(damage));
  if (onBattleProgressUpdate) onBattleProgressUpdate->Raise();
}

void BattleController::DestroyBuilding() {
  // EndStage clears this flag before it removes the remaining buildings, so a call that comes from
  // there would neither count nor end the stage again.
  if (!endGameByClearBuildings) return;
  ++destroyedBuilding;
  UpdateBuildingObjective();
  // Of three buildings, the second loss leaves one and brings up the indicator, and the third
  // leaves none and ends the stage.
  if (GetBuildingLeft() <= 0) CallEndGame();
}

void BattleController::UpdateBuildingObjective() {
  if (auto* bar = BattleProgressUI::Current())
    bar->SetTextObjective(Localized("BATTLE_DESTROY", {destroyedBuilding, totalBuilding}));
  if (IsLastBuilding() && BattleUIManager::instance) BattleUIManager::instance->ShowLastBuildingIndicator();
}

}  // namespace Varnholt
