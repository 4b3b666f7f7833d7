/*
 * Runs the battle's HUD: the controls, the pause, card offers, the hints of the first battle and
 * the result. StartGame opens it, OnFrame adds up dragging and reports at intervals, and the
 * events of victory and defeat take the controls away and call for a panel after a delay. Offers
 * are routines that wait for CanOffer, so a request at a bad moment is kept and not dropped.
 * LeaveBattle cuts all this short, and isShowedResultPopup sees to it that one result panel at
 * most is opened.
 */
#include "game/battle/hud/battle_ui_manager.h"

#include "engine/input/keys.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/joystick.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/hud/last_building_indicator.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/devtools/hooks.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/first_battle/ftue_unlock_hero.h"
#include "game/home/story/dialogue_showing_manager.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float longerForDefeat = 1;   // seconds, in which the fallen lie
constexpr float hintStaysFor = 3;      // seconds after the first touch
constexpr float apmReportPeriod = 30;  // seconds of play
constexpr int joystickHintStep = 1;    // of the battle's tutorial

static bool IsCurtainShowing() { return TransitionFX::Exists() && TransitionFX::Instance()->isShowing; }

BattleProgressUI* BattleUIManager::GetBattleProgressUI() const { return battleProgressUI.Get(); }

void BattleUIManager::OnStart() {
  if (GameEventManager::Exists()) {
    const GameEventManager& events = *GameEventManager::Instance();
    if (events.onVictory) events.onVictory->AddListener(this, &BattleUIManager::ShowVictory);
    if (events.onLoose) events.onLoose->AddListener(this, &BattleUIManager::ShowLoose);
  }
  joy->pointerDown.Add(this, &BattleUIManager::OnJoyStickPointDown);
  joy->pointerUp.Add(this, &BattleUIManager::OnJoyStickPointUp);
  pauseButton->clicked.Add(this, &BattleUIManager::Quit);
  EventDispatcher::RegisterListener(EventID::EndGame, this, &BattleUIManager::HideLastBuildingIndicator);
  // In cheat mode the button is there from the start, without waiting for StartGame.
  if (BattleController::IsCheatMode()) pauseButton->node->SetActive(true);
}

void BattleUIManager::StartGame() {
  if (onUiSetupStart) onUiSetupStart->Raise();
  countBd = 0;
  _timeTrack = 0;
  if (!TutInHomeManager::IsInBattleTut()) pauseButton->node->SetActive(true);
  ShowJoystickHint();
  battleProgressUI->Show();
  if (onUiSetupComplete) onUiSetupComplete->Raise();
}

void BattleUIManager::OnFrame() {
  if (WasKeyPressed(Key::Plus)) UpLevel();
  if (WasKeyPressed(Key::Return)) UpLevelMythic();
  // Time spent outside of play or in cheat mode counts neither as dragging nor toward the next
  // report.
  if (!BattleController::IsGamePlaying() || BattleController::IsCheatMode()) return;
  BattleController& battle = *BattleController::instance;
  if (_isDragging) battle.movingDuration += Time::Frame();
  _timeTrack += Time::Frame();
  if (_timeTrack < apmReportPeriod) return;
  // Starting again from 0 drops what ran over, so two reports are never less than the full period
  // apart.
  _timeTrack = 0;
  battle.battleEventLogging->LogGameApmEvent();
}

void BattleUIManager::UpLevel() {
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->ForceLevelUp();
}

// ---- controls

void BattleUIManager::ToggleJoystick(bool isOn) { joy->node->SetActive(isOn); }
void BattleUIManager::TogglePauseButton(bool state) { pauseButton->SetInteractable(state); }

// Meant for the first battle alone, and once: the step must still be 0, and it is then set to
// joystickHintStep, the value by which OnJoyStickPointDown knows that there is a hint to take
// away.
void BattleUIManager::ShowJoystickHint() {
  const auto& profile = Qov::QovApp::Instance().profile;
  if (!profile || profile->currentRpgRound != 0 || profile->currentRpgLevel != 0) return;
  if (PlayerPrefsData::GetFtueStep("Battle") != 0) return;
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_2);
  TutorialCanvas::ShowNoti(Localized("BATTLE_JOYSTICK_HINT"));
  TutInHomeManager::SetFtueStepBattle(joystickHintStep);
  TutorialCanvas::StepHand(joy->Plate()->node->Position());
  // A finger may already be on the stick, and its press came before the step was set; without this
  // call the hint would wait for a second touch.
  if (joy->IsHeld()) OnJoyStickPointDown();
}

void BattleUIManager::OnJoyStickPointDown() {
  if (PlayerPrefsData::GetFtueStep("Battle") == joystickHintStep) {
    TutorialCanvas::StopStepHand();
    TutorialCanvas::TurnOffNoti(hintStaysFor);
  }
  // Set at each press, hint or not, because OnFrame counts the time of dragging by it.
  _isDragging = true;
}

// Despite its name this only logs the press and pauses; leaving the battle goes through
// LeaveBattle.
void BattleUIManager::Quit() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_pause);
  Pause();
}

/// Never behind the curtain: the stage is being left or entered.
void BattleUIManager::Pause() {
  if (IsCurtainShowing()) return;
  TutorialCanvas::StopShowHand();  // its block would lie over the panel
  pausePanel->SetActive(true);
}

/// Whoever takes the phone up again finds the fight paused, also the first one, which has no button for that.
void BattleUIManager::OnPause(bool isAway) {
  // Asks whether the button may be pressed, not whether it is shown, since the first battle keeps
  // it hidden and must pause too.
  const bool isUnderWay = battleProgressUI->node->IsActive() && pauseButton->IsInteractable();
  const bool passesByItself = CardActivatePanel::IsShowing() || HeroUtilSkillActionPanel::IsShowingHeroUtilsPanel();
  // Time that is held counts as waiting only while neither of the two panels is up; behind those
  // the fight must still be paused, or it would run on by itself.
  const bool isWaiting = GameHelper::IsHeld() && !passesByItself;  // for a finger, as at the wheel
  if (isAway && isUnderWay && !IsShowingLevelUpPanel() && !isWaiting) Pause();
}

bool BattleUIManager::IsPaused() { return instance && instance->pausePanel->IsActive(); }

// ---- offers

bool BattleUIManager::IsShowingLevelUpPanel() { return instance && instance->chooseSkillPopup->node->IsActive(); }

// The offer routines wait on this, and so does the slowdown of the level bar. As it is false while
// an offer is open, several requests are served one after another. In a battle that is decided it
// stays false, so offers still waiting there don't open.
bool BattleUIManager::CanOffer() {
  if (BattleController::instance && BattleController::instance->battleState == BattleState::WAIT_REVIVAL) return false;
  if (BattleController::IsDecided() || PVEBossFightManager::IsVictoryDue() || FtueUnlockHero::IsEnding()) return false;
  return !IsCurtainShowing() && !GameHelper::IsHeld() && !IsShowingLevelUpPanel();
}

void BattleUIManager::ShowChooseSkillPopup(Callback<> onComplete) {
  StartRoutine(OfferForLevel(std::move(onComplete)));
}

Routine BattleUIManager::OfferForLevel(Callback<> onComplete) {
  // BattleProgressUI has waited for the same thing already, but other callers may not have, and an
  // offer may have opened in between.
  co_await Until(CanOffer);
  // The healing comes when the offer opens, not when it is asked for; the dead are left out, and a
  // share of 0 switches it off.
  if (const float share = RelicDatabase::RootData().rateBonusHealthWhenLevelUp; share > 0)
    for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
      if (hero && !hero->IsDead()) hero->RecoverHP(share);
  chooseSkillPopup->Show(1, std::move(onComplete));
  if (!SoundManager::instance) co_return;
  // BattleProgressUI raises currentLevel before it asks for the offer, so this is the level just
  // reached. Levels 7, 8 and 9 have a sound of their own.
  const int level = BattleController::instance->currentLevel;
  level >= 7 && level <= 9 ? SoundManager::instance->PlayBattleLevelUp2()
                           : SoundManager::instance->PlayBattleLevelUp1();
}

void BattleUIManager::ShowChooseMultipleSkill(int numSkill, bool isOnlyMythicCard, Callback<> onComplete) {
  StartRoutine(IEShowChooseSkillPopup(numSkill, isOnlyMythicCard, std::move(onComplete)));
}

Routine BattleUIManager::IEShowChooseSkillPopup(int numSkill, bool isOnlyMythicCard, Callback<> onComplete) {
  co_await Until(CanOffer);
  // Set only after the wait, so that it can't change an offer that is still open.
  chooseSkillPopup->isOnlyMythicCard = isOnlyMythicCard;
  chooseSkillPopup->Show(numSkill, std::move(onComplete));
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->AddLevel(numSkill, false);
}

void BattleUIManager::ShowBonusSkillPopup() { StartRoutine(OfferBonus()); }

Routine BattleUIManager::OfferBonus() {
  co_await Until(CanOffer);
  chooseSkillPopup->ShowBonus();
}

// ---- buildings

void BattleUIManager::ShowLastBuildingIndicator(const Ref<Node>& customTarget) {
  if (!lastBuildingIndicator) return;
  HideLastBuildingIndicator();  // it looks for its target anew
  if (customTarget) lastBuildingIndicator->Get<LastBuildingIndicator>()->ShowChestIndicator(customTarget);
  lastBuildingIndicator->SetActive(true);
}

void BattleUIManager::HideLastBuildingIndicator() {
  if (lastBuildingIndicator) lastBuildingIndicator->SetActive(false);
}

void BattleUIManager::OnBuildingDestroy() {
  const auto& profile = Qov::QovApp::Instance().profile;
  if (!profile || !TutInHomeManager::IsInBattleTut()) return;
  // Raised before it is used, so the first building is number 1 and the table is read at countBd -
  // 1: in round 1 the second building logs FTUE_Step_7, and from the fourth on nothing is logged.
  ++countBd;
  constexpr const char* secondStageSteps[] = {EventName::FTUE_Step_6, EventName::FTUE_Step_7, EventName::FTUE_Step_8};
  // Here only the first building counts, and only while both rounds of the profile are still 0.
  if (profile->currentRpgRound == 0 && profile->rpgRound == 0 && countBd == 1)
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_4);
  if (profile->currentRpgRound == 1 && countBd <= std::ssize(secondStageSteps))
    CoreAnalytic::SafeLogEvent(true, secondStageSteps[countBd - 1]);
}

// ---- the end

void BattleUIManager::HideControls() {
  HideLastBuildingIndicator();
  ToggleUIGamePlay(false);
  TutorialCanvas::StopStepHand();
  TutorialCanvas::TurnOffNoti(0);
}

void BattleUIManager::ShowVictory() {
  HideControls();
  if (SoundManager::instance) SoundManager::instance->PlayVictory();
  // The delay for the panel starts in the callback and not here, so the panel can't come before
  // the dialogue check has finished.
  DialogueShowingManager::CheckShowDialogueAtEnd(
      {this, [this] { After("ShowVictoryPanel", timeShowAnimVictoryCharacter); }});
}

void BattleUIManager::ShowLoose() {
  HideControls();
  After("ShowLoosePanel", timeShowAnimVictoryCharacter + longerForDefeat);
  if (SoundManager::instance) SoundManager::instance->PlayDefeat();
  DevTools::EndGame();
}

// CancelCalls drops a panel that is already on its way, and the flag turns down one that is asked
// for later.
void BattleUIManager::LeaveOutResult() {
  CancelCalls();
  isShowedResultPopup = true;
}

// A battle that has its result isn't quit a second time. LeaveOutResult comes after Quit, so that
// it also catches a panel that quitting might call for, and before way, which does the actual
// leaving. That last step runs in any case, even without a battle or a HUD.
void BattleUIManager::LeaveBattle(std::function<void()> way) {
  if (BattleController::instance && !BattleController::HasResult()) BattleController::instance->Quit();
  if (instance) instance->HideControls(), instance->LeaveOutResult();
  way();
}

/// Only the first one of a battle.
void BattleUIManager::ShowResult(Node& panel) {
  // The exchange reads and sets the flag in one step. LeaveOutResult sets the same flag, so after
  // it no panel opens at all.
  if (!std::exchange(isShowedResultPopup, true)) panel.SetActive(true);
}

}  // namespace Varnholt
