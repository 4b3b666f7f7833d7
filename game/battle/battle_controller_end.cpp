/*
 * Takes a stage from its last opponent to the next stage, or the battle to its result. CallEndGame
 * sweeps the field; in a run of stages the orbs are then collected, the gate opens, and
 * CheckAndNextRound saves the run and loads what follows. A last stage, or a battle without
 * stages, goes to RaiseVictoryEvent instead, while a fallen squad comes to GameOver, at once or
 * after the offer of a revival. The flags isWon, isGameOver and hasQuit decide the battle: steps
 * that come late, after a wait or an animation, check them first.
 */
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/particles/particles.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/popup_canvas.h"
#include "game/battle/results/battle_settlement.h"
#include "game/battle/wheel/lucky_wheel_controller.h"
#include "game/buildings/towers/main_defender_tower.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/global_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/devtools/hooks.h"
#include "game/economy/reward_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/first_battle/ftue_unlock_hero.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/monsters/base_monster.h"
#include "game/pve/drop_tables.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/pve/stages/survival_game_state.h"
#include "game/pvp/match_making_manager.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

// Seconds.
constexpr float orbCallDelay = 0.1f;  // after the last monster, and between two calls
constexpr float gateDelay = 1.5f;     // after the last card
constexpr float gateColliderDelay = 1;
constexpr float reviveDelay = 2;  // after the last hero fell
constexpr float victoryPolling = 0.1f;

static bool IsRunOfStages() {
  return BattleController::IsMode(BattleMode::Campaign) || BattleController::IsMode(BattleMode::Tower);
}

// Reads the round that is current now, so the answer changes once EnterNextStage has moved the
// profile on.
static bool IsLastRound() {
  const bool isTower = BattleController::IsMode(BattleMode::Tower);
  return (isTower ? PVEDataManager::GetCurrentTowerRound() : PVEDataManager::GetCurrentRPGRound()).isLastRound;
}

// ---- the sweep

template <class Buildings>
static void RemoveCounted(const Buildings& buildings) {
  // Each reference is checked when its turn comes, since a building may have gone since the list
  // was made. The main defender tower stays even if it counts.
  for (Ref<BaseBuilding> building : buildings)
    if (building && building->isCalculateToTotalDamage && !building->Get<MainDefenderTower>()) building->Remove(true);
}

void BattleController::CallEndGame() {
  // The flag stays set after the first call, so the further monsters and buildings that fall in
  // the sweep can't end the same stage twice.
  if (!isNewEndGame) EndStage(IsRunOfStages() && IsLastRound());
}

void BattleController::EndStage(bool isLastRound) {
  if (IsDecided()) return;
  isNewEndGame = true;
  // Cleared before anything is removed: KillMonster calls CallEndGame on an emptied list as long
  // as its flag is set.
  endGameByClearMonsters = endGameByClearBuildings = isInDefender = false;
  battleEventLogging->LogEventBattleOnEndGame(true);
  for (const Ref<BaseHeroController>& hero : ListHeroesAll())
    if (hero && !hero->IsDead()) hero->RemoveDebuffs();
  RemoveCounted(FindAll<BaseBuilding>());

  if (IsRunOfStages()) {
    // The outcome is set in motion before the sweep. Spawning is stopped before it too, so that no
    // group sends new monsters onto the swept field.
    CheckLastRound(isLastRound);
    if (auto* survival = Find<SurvivalGameState>()) survival->StopAllGroupSpawnOnEndGame();
    for (CampaignLand* land : FindAll<CampaignLand>()) land->StopAllGroupSpawnOnEndGame();
  } else if (battleMode != BattleMode::CHEAT) {
    RaiseVictoryEvent();
  }
  SweepMonsters();
  if (battleMode == BattleMode::CHEAT) isNewEndGame = false;  // it goes on, with whatever is spawned next
}

void BattleController::SweepMonsters() {
  // A copy, because a monster that dies may take itself off listMonsters through KillMonster,
  // which would break a loop over the list itself. It is made before the spawner kills its own,
  // and the loop then passes over those that are already dead or inactive.
  const std::vector<Ref<BaseMonster>> listed = listMonsters;
  if (EnemySpawner::instance) EnemySpawner::instance->KillAllOnEndGame();
  for (const Ref<BaseMonster>& monster : listed)
    if (monster && monster->node->IsActive() && !monster->IsDead()) monster->CallEndGame();
}

void BattleController::AllHeroImmortalWhenVictory() {
  // Lasts until UnloadPreviousMapStuff takes it back on the way to the next stage.
  for (const Ref<BaseHeroController>& hero : ListHeroesAll())
    if (hero) hero->isImmortal = true;
}

void BattleController::DestroyAllStuffWhenVictory() {
  AllHeroImmortalWhenVictory();
  if (!isInDefender) RemoveCounted(buildings);
}

// ---- to the gate

void BattleController::CheckLastRound(bool isLastRound) {
  // The battle isn't won yet: the routine collects what lies about and then leads to the gate,
  // while the state stays as it is.
  if (!isLastRound) return void(StartRoutine(IECollectOrbs()));
  CoreAnalytic::SafeLogEvent(true, EventName::stage_5_end);
  // The first chapter has a script for its end; who is made to win before it begins goes on to the reward.
  if (battleMode != BattleMode::Campaign || !Standing() || Standing()->currentRpgLevel > 0)
    RaiseVictoryEvent();
  else if (!FtueUnlockHero::IsEnding())
    ShowUnlockLunar();
}

/// Nothing lies on the ground, and every level that it brought has had its card.
static bool IsAllCollected() {
  const auto& system = RoguelikeSystem::instance;
  const BattleProgressUI* bar = BattleProgressUI::Current();
  // Orbs come first, as they can still raise the level that is compared below.
  if (system && !system->listOrbInMap.empty()) return false;
  // Without the system or the bar no card can be owed, so nothing is left to wait for.
  if (!system || !bar) return true;
  // With level 4 reached and 3 shown, one card is still due and the wait goes on, unless the bar
  // can't show more levels.
  if (BattleController::instance->currentLevel < system->Level() && bar->CanShowMoreLevels()) return false;
  return !bar->IsShowingChooseSkillPopup() && !BattleUIManager::IsShowingLevelUpPanel();
}

Routine BattleController::IECollectOrbs() {
  do {
    // The wait stands at the head of the loop, so the orbs are called at least once, and what the
    // last monster drops a moment later is fetched on a further turn. The loop also goes on while
    // the game isn't PLAYING, for example during the offer of a revival.
    co_await Seconds(orbCallDelay);
    // The battle may have been lost or left during the wait; no wheel or gate may follow then.
    if (IsDecided()) co_return;
    if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllOrbs();
  } while (!IsGamePlaying() || !IsAllCollected());
  if (LuckyWheelController::instance)
    LuckyWheelController::instance->Show();  // the next stage opens once it has paid
  else
    NextRound();
}

void BattleController::NextRound() {
  After("ShowGate", gateDelay);
  if (auto* bar = BattleProgressUI::Current()) bar->ShowNextStageUI();
}

void BattleController::ShowGate() {
  // The call comes after a delay, by which time the battle may be decided. The exchange lets only
  // the first call through, so a stage gets one gate and one EndGame event.
  if (IsDecided() || std::exchange(hasGate, true)) return;
  // Listeners hear this at the end of a stage as well as at the end of the battle, where
  // RaiseVictoryEvent posts it.
  EventDispatcher::PostEvent(EventID::EndGame, this);
  if (const VnUserProfile* profile = Standing()) {
    if (profile->currentRpgRound == 0 && profile->rpgRound == 0)
      CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_5);
    else if (profile->currentRpgRound == 1)
      CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_9);
  }
  // A gate that the map brings is used first. Otherwise a copy opens where the squad stands, and
  // gets a delay of one second because the squad is already in its place.
  if (auto* gate = Find<CampaignGate>())
    gate->OpenGate(0);
  else if (const auto& squad = CharacterGroupController::instance; squad && prefabsGate)
    Copy(prefabsGate, squad->node->Position(), Quat(1, 0, 0, 0))->Get<CampaignGate>()->OpenGate(gateColliderDelay);
  if (BattleUIManager::instance) BattleUIManager::instance->ShowLastBuildingIndicator();
  DevTools::StopRound();
}

void BattleController::ShowBannerNextRound() {
  if (nextRoundVfx) nextRoundVfx->Play();
}

// ---- through it

void BattleController::UnloadPreviousMapStuff() {
  for (const Ref<BaseHeroController>& hero : ListHeroesAll()) {
    hero->UnloadStuffWhenChangeStage();
    hero->isImmortal = false;  // since a boss fell
  }
  if (rubbleParentTransform)
    for (Node* rubble : rubbleParentTransform->Children()) Destroy(rubble);
}

void BattleController::CheckAndNextRound() {
  // The squad may have fallen for good while the gate's curtain closed.
  if (IsDecided() && TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
  // A second step into the gate ends here, as the state is END by then. A decided battle ends here
  // too, which is why its curtain has to be lifted before this line.
  if (IsGameEnd() || IsGameLoading()) return;
  UnloadPreviousMapStuff();
  if (CharacterGroupController::instance) CharacterGroupController::instance->ToggleAttackChecker(false);
  ChangeGameState(BattleState::END);

  // A match between players has no next stage: it closes, takes its stamina and returns before the
  // sync at the end.
  if (battleMode == BattleMode::Pvp) {
    MatchMakingManager::EndBattle();
    return StaminaManager::Instance()->MinusStamina(Qov::RemoteConfigSDK::Values().staminaMinusOnPlay, "", "");
  }
  if (IsRunOfStages()) {
    // Asked before EnterNextStage, which would already have moved the round on.
    if (!IsLastRound()) {
      EnterNextStage();
    } else {
      if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();  // the gate has closed it
      RaiseVictoryEvent();
    }
  }
  Qov::QovApp::Instance().SyncChangedData();
}

// The order matters: the round in the profile goes up first, for example from 2 to 3, then the run
// is saved and the map loaded, so that both find round 3.
void BattleController::EnterNextStage() {
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  if (battleMode == BattleMode::Tower) {
    profile.UpdateCurrentTower(profile.currentTowerBossRound + 1);
  } else {
    profile.UpdateCurrentRpg(profile.currentRpgRound + 1);
    profile.UpdateTouchedRpg(profile.currentRpgLevel, profile.currentRpgRound);
  }
  SaveBattleData();
  if (auto* loader = Find<PVEMapLoader>()) loader->LoadCurrentMap();
}

static HeroDataBattle RecordOfHero(size_t place) {
  const BattleController::Squad heroes = BattleController::ListHeroesNoNPC();
  // A squad of two has no third hero, and that place gets a default record. RecordOfFirstHero
  // knows an empty place by its negative id.
  if (place >= heroes.size()) return {};
  const BaseHeroController& hero = *heroes[place];
  return {hero.IsDead(), hero.id, hero.characterHeath->hp, hero.MaxHP()};  // without what an ultimate lends
}

/// A companion who fights on alone isn't there when the run is continued: then this hero gets up, as healthy.
static HeroDataBattle RecordOfFirstHero() {
  HeroDataBattle first = RecordOfHero(0);
  auto lives = [](const Ref<BaseHeroController>& hero) { return !hero->IsDead(); };
  // The record is changed only if no hero of the player's own lives; with one of them alive the
  // first may well be saved as dead.
  if (first.heroId < 0 || std::ranges::any_of(BattleController::ListHeroesNoNPC(), lives)) return first;
  const BattleController::Squad& all = BattleController::ListHeroesAll();
  const auto companion = std::ranges::find_if(all, lives);
  if (companion == all.end()) return first;
  first.isDead = false;
  // Takes over the companion's share of health, not the number: if he has 150 of 300, a hero with
  // a maximum of 800 is saved with 400.
  first.heroCurrentHp = first.heroMaxHP * (*companion)->characterHeath->hp / (*companion)->MaxHP();
  return first;
}

static LootOfRun TakeLootSoFar() {
  const auto& system = RoguelikeSystem::instance;
  if (!system) return {};
  // Has to run before the sums are read, or what it brings in would be missing from the save.
  system->BringLootIn();
  LootOfRun loot{system->goldCollected, system->soulCollected, {}};
  for (const DropRateItem& drop : system->listItemCollectInMap) loot.items.push_back(drop.item);
  return loot;
}

void BattleController::SaveBattleData() {
  BattleProgressUI* bar = BattleProgressUI::Current();
  if (bar) bar->HideNextStageUI();
  std::vector<std::string> slugs;
  if (RoguelikeRandomRule::Exists())
    for (const Ref<BaseCard>& card : RoguelikeRandomRule::Instance()->CardsOfRun()) slugs.push_back(card->slug);
  // Levels that the bar hasn't shown yet are kept as experience: they get their cards in the next stage.
  const float exp = RoguelikeSystem::instance ? RoguelikeSystem::instance->ExpSince(currentLevel) : 0;
  // The level saved is the one that the bar shows, and the experience is counted from there.
  // Without a bar that same experience fills the bar's place. The three hero records are in squad
  // order, and the loot is gathered last.
  PVEDataManager::Instance()->SaveData(killCount, bar ? bar->curExpInCurrentLevel : exp, exp, currentLevel,
                                       RecordOfFirstHero(), RecordOfHero(1), RecordOfHero(2), std::move(slugs),
                                       TakeLootSoFar());
  // Marked before the sync is asked for, so that the sync finds the change.
  Qov::QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  Qov::QovApp::Instance().SyncChangedData();
  GameHelper::SetSpeed(GameHelper::TimeScale());
}

// ---- won or lost

static bool IsLastBossDead() { return PVEBossFightManager::IsVictoryDue() && (!IsRunOfStages() || IsLastRound()); }

// Only the settlement is made here. The state and isWon stay as they are until the stage really
// ends, but GameOver sees the settled win and no longer turns it into a loss.
void BattleController::SettleDueVictory() {
  if (battleMode != BattleMode::CHEAT) StartRoutine(SettleAfterFrame());
}

/// By then he has dropped what he had.
Routine BattleController::SettleAfterFrame() {
  co_await EndOfFrame();
  // Both are asked again after the wait, since the same frame may have decided the battle by
  // another way.
  if (!IsDecided() && IsLastBossDead()) settlement->Settle(GameMatchStatus::WIN);
}

void BattleController::LoseSquad() { StartRoutine(LoseAfterFrame()); }

Routine BattleController::LoseAfterFrame() {
  co_await EndOfFrame();
  // The squad is counted again at the end of the frame: if somebody stands by then, or the last
  // boss fell along with the squad, the battle isn't lost.
  if (IsAllHeroDie() && !IsLastBossDead()) GameOver();
}

void BattleController::CheckRevive() {
  if (IsGameEnd() || IsGameLoading()) return;
  // There is one revival in a battle, so a second fall goes straight to defeat.
  if (hasRevived) return GameOver();
  ChangeGameState(BattleState::WAIT_REVIVAL);
  if (BattleSettlement::IsForSomebody() && !settlement->IsWon()) PVEDataManager::Instance()->SetFallen(true);
  if (BattleUIManager::instance) BattleUIManager::instance->TogglePauseButton(false);
  // Falls in quick succession leave one call waiting, counted from the last of them.
  CancelCalls("OpenPopupRevive");
  After("OpenPopupRevive", reviveDelay);
}

void BattleController::OpenPopupRevive() {
  // Two seconds have passed since the fall, and the state may have moved on. This check also ends
  // the polling below.
  if (battleState != BattleState::WAIT_REVIVAL || !PopupCanvas::instance) return;
  // The boss fell to a last arrow or burn: the popup would hold the time in which that is decided.
  if (PVEBossFightManager::IsVictoryDue()) return After("OpenPopupRevive", victoryPolling);
  PopupCanvas::instance->TogglePopupRevive(true);
}

void BattleController::ShowUnlockLunar() {
  // Victory is raised only when the display of the hero is over, and until then the battle counts
  // as undecided. The flag keeps a second call from showing the hero again.
  if (std::exchange(hasFreedLunar, true)) return;
  // Comes before FreedHero is asked, as the hero is part of what has been settled.
  // RaiseVictoryEvent settles once more later, so Settle has to bear a repeated call with the same
  // result.
  settlement->Settle(GameMatchStatus::WIN);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_12);
  const std::optional<int> hero = settlement->FreedHero();
  // With no hero to show, or nobody to show it, the battle must still end, so victory follows at
  // once.
  if (!hero || !RewardManager::Exists()) return RaiseVictoryEvent();
  RewardManager::Instance()->StoreUnlockHero(*hero);
  RewardManager::Instance()->ShowUnlockHero({this, &BattleController::RaiseVictoryEvent});
}

void BattleController::RaiseVictoryEvent() {
  if (IsDecided()) return;
  // Set before the events go out: listeners find the battle decided, and a call of this method
  // from one of them returns at the top.
  isWon = true;
  settlement->Settle(GameMatchStatus::WIN);
  ChangeGameState(BattleState::END);
  EventDispatcher::PostEvent(EventID::EndGame, this);
  GameEventManager::Raise(&GameEventManager::onVictory);
  DevTools::EndGame();
  CloseBattle(false);
}

void BattleController::Victory() {
  // After RaiseVictoryEvent the flag is already set, and END isn't announced a second time. If
  // somebody else raised onVictory, the result and the state are set here.
  if (!std::exchange(isWon, true)) ChangeGameState(BattleState::END);
  battleEventLogging->LogChapterWinEvent();
  ExportAPMData();
}

void BattleController::GameOver() {
  // A win that is already settled, as after the last boss, can't become a loss even if the squad
  // falls before the stage ends.
  if (IsDecided() || settlement->IsWon()) return;
  isGameOver = true;
  settlement->Settle(GameMatchStatus::LOSE);
  ChangeGameState(BattleState::END);
  GameEventManager::Raise(&GameEventManager::onLoose);
  CloseBattle(true);
}

void BattleController::Quit() {
  // From here on HasResult is false, even if the battle was won or lost before, while IsDecided
  // stays true. Neither a settlement nor a victory or defeat event follows.
  hasQuit = true;
  ChangeGameState(BattleState::END);
}

void BattleController::Loose() {
  // As in Victory: GameOver has set the flag already, and only a defeat raised elsewhere changes
  // the state here.
  if (!std::exchange(isGameOver, true)) ChangeGameState(BattleState::END);
  battleEventLogging->LogEventBattleOnEndGame(false);
  battleEventLogging->LogChapterFailEvent();
  ExportAPMData();
}

void BattleController::CloseBattle(bool hasLost) const {
  MatchMakingManager::EndBattle();
  const VnUserProfile* profile = Standing();
  if (battleMode != BattleMode::Campaign || !profile) return;
  // Standing gives the levels from before the reward, so a win that raises rpgLevel still counts
  // for the chapter just played. A battle in chapter 2 while rpgLevel is 5 leaves the mark alone.
  if (profile->currentRpgLevel == profile->rpgLevel) PlayerPrefsData::SetHasLostLastChapter(hasLost);
  if (TutInHomeManager::IsInBattleTut()) TutInHomeManager::SetFtueStepBattle(GlobalData::finishedTutorial, true);
  Preferences::FlushInBackground();
}

void BattleController::ExportAPMData() const {
  // Chapter 0 goes into the name where there is no profile. The time, down to the second, keeps
  // the exports of one chapter apart.
  const int chapter = Standing() ? Standing()->currentRpgLevel : 0;
  DevTools::ExportActions(Format("apm_chapter_{0}_{1}.csv", {chapter, DateTime::Now().ToText("yyyyMMddHHmmss")}));
}

}  // namespace Varnholt
