/*
 * Drives the top of the battle's screen, above all an experience bar that chases the real
 * experience of the roguelike system. A gain sets a speed, OnFrame moves the bar by it, and a full
 * bar raises the level, slows the time and asks for a card offer; until that is under way the bar
 * stands still. The level shown is the battle controller's own currentLevel, so this class changes
 * shared state. The objective and the strip of stages move in routines, whose handles let the
 * strip wait until the objective has gone.
 */
#include "game/battle/hud/battle_progress_ui.h"

#include "engine/animation/clip_player.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/boss_intro.h"
#include "game/battle/global_game_state_manager.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/boss_health_ui_shake.h"
#include "game/battle/hud/count_down_clock_controller.h"
#include "game/battle/hud/stage_group_ui.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/roguelike/roguelike_config.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float levelUpSpeed = 0.5f;   // of the time, just before the offer
constexpr int stageWithoutLevels = 2;  // of the first chapter, from 0

static int ShownLevel() { return BattleController::instance ? BattleController::instance->currentLevel : 0; }

BattleProgressUI* BattleProgressUI::Current() {
  return BattleUIManager::instance ? BattleUIManager::instance->GetBattleProgressUI() : nullptr;
}

void BattleProgressUI::OnStart() {
  UpdateExperienceProgress();
  if (RoguelikeSystem::instance)
    RoguelikeSystem::instance->onGainExp.Add(this, &BattleProgressUI::CalculateExpGainAmount);
  // Show may have been called before the start; isShown keeps this line from hiding the node
  // again.
  node->SetActive(isShown);
}

void BattleProgressUI::Show() {
  isShown = true;
  node->SetActive(true);
}

void BattleProgressUI::OnEnable() {
  RefreshKillCount();
  if (_isShowingChooseSkillPopup) StartRoutine(IESlowdown());  // it was hidden before the offer came
}

void BattleProgressUI::OnDisable() {
  // Hiding in the middle of the slowdown must not leave the battle slow. The flag stays set, and
  // by it OnEnable knows that an offer is still owed.
  if (_isShowingChooseSkillPopup) GameHelper::SetSpeed(GameHelper::TimeScale());
}

// ---- experience

/// To fill that level; 0 from the last one on.
float BattleProgressUI::NeededExp(int level) const {
  return level < std::ssize(config->experiences) ? config->experiences[level] : 0;
}

// With 10 entries in the list, levels 0 to 9 can be filled and level 10 is the last.
bool BattleProgressUI::IsMaxLevel() const { return ShownLevel() >= std::ssize(config->experiences); }

bool BattleProgressUI::CanShowMoreLevels() const {
  if (!node->IsActive() || IsMaxLevel() || BossIntro::instance) return false;
  if (!BattleController::instance || !RoguelikeSystem::instance) return false;
  const auto& profile = Qov::QovApp::Instance().profile;
  // Without a profile levels are allowed; with one, only round 2 of level 0 is barred.
  return !profile || profile->currentRpgLevel != 0 || profile->currentRpgRound != stageWithoutLevels;
}

// The speed is chosen so that the whole gap closes in expProgressAnimTime, however large it is.
// From level 3 with 20 of 100 shown to level 4 with 30, the distance is 30 - 20 + 100 = 110, which
// in 0.5 seconds makes 220 a second.
void BattleProgressUI::CalculateExpGainAmount(int level, float exp) {
  if (IsMaxLevel() || level < ShownLevel()) return;
  float distance = exp - curExpInCurrentLevel;
  for (int passed = ShownLevel(); passed < level; ++passed) distance += NeededExp(passed);
  if (distance > 0) _expGainAmount = distance / expProgressAnimTime;
}

void BattleProgressUI::OnFrame() {
  if (Time::Scale() == 0 || _isShowingChooseSkillPopup || !CanShowMoreLevels()) return;
  const int level = ShownLevel();
  // Tested before the bar moves, so the level goes up only on a frame after the one that filled
  // the bar.
  if (curExpInCurrentLevel >= NeededExp(level)) {
    // With a victory due the bar stays full and no level is taken, since CanOffer would refuse its
    // offer anyway.
    if (!PVEBossFightManager::IsVictoryDue()) LevelUp();
    return;
  }
  const RoguelikeSystem& real = *RoguelikeSystem::instance;
  if (real.CheckReachRealLevel(level, curExpInCurrentLevel)) return;
  // A long frame must not carry it past the real experience, into a level that nobody earned.
  const float most = real.Level() > level ? NeededExp(level) : real.Exp();
  curExpInCurrentLevel = std::min(curExpInCurrentLevel + _expGainAmount * Time::Frame(), most);
  // With a GlobalGameStateManager in the scene the value still runs on, but it isn't drawn here
  // frame by frame.
  if (!GlobalGameStateManager::instance) UpdateExperienceProgress();
}

void BattleProgressUI::SetCurrentExp(float exp) {
  curExpInCurrentLevel = exp;
  UpdateExperienceProgress();
}

void BattleProgressUI::SetFakeProgressInTutorial(float progress) { imgExpProgress->SetValue(progress); }

void BattleProgressUI::UpdateExperienceProgress() {
  const int level = ShownLevel();
  // The test for the last level also guards the division, as NeededExp gives 0 there.
  imgExpProgress->SetValue(IsMaxLevel() ? 1 : curExpInCurrentLevel / NeededExp(level));
  if (level == lastLevel) return;
  txtLevel->SetText(Localized("BATTLE_LEVEL", {level}));
  // lastLevel starts at -1, so the first level is written without a pop.
  if (std::exchange(lastLevel, level) >= 0) AnimateWhenUpdate();
}

/// In the player's time: the offer would else freeze it at its largest.
void BattleProgressUI::AnimateWhenUpdate() {
  // A pop that still runs would pull at the same scale as the new one.
  levelPop.Stop();
  levelPop = Sequence(this)
                 .Then(Tween::Scale(txtLevel->node, scaleUp, duration).With(Ease::InOutSine))
                 .Then(Tween::Scale(txtLevel->node, scaleDown, duration).With(Ease::InOutSine))
                 .InRealTime();
}

void BattleProgressUI::LevelUp() {
  // The level goes up first, because SetCurrentExp draws the empty bar and the text for whatever
  // level is current. The flag then keeps OnFrame from moving the bar.
  ++BattleController::instance->currentLevel;
  SetCurrentExp(0);
  _isShowingChooseSkillPopup = true;
  StartRoutine(IESlowdown());
}

Routine BattleProgressUI::IESlowdown() {
  // From a time scale of 1, with speedSlowDown at 2, the speed reaches 0.5 after about 0.25
  // seconds of frame time.
  for (float speed = GameHelper::TimeScale(); speed > levelUpSpeed; co_await NextFrame()) {
    speed -= Time::Frame() * speedSlowDown;
    GameHelper::SetSpeed(speed);
  }
  // The usual speed is back before the wait, which may be long: the battle must not crawl until an
  // offer is possible.
  GameHelper::SetSpeed(GameHelper::TimeScale());
  co_await Until(BattleUIManager::CanOffer);
  // Cleared even if the HUD's manager is gone by now, or the bar would stay frozen.
  _isShowingChooseSkillPopup = false;
  if (BattleUIManager::instance) BattleUIManager::instance->ShowChooseSkillPopup();
}

// ---- kills and objective

void BattleProgressUI::ToggleTopUIs(bool isKillCountOn, bool isObjectiveOn, bool isBossHpOn) {
  killCountUI->SetActive(isKillCountOn);
  RefreshKillCount();
  // A hide that is still under way would switch the group off after it has been shown again.
  hidingObjective.Stop();
  objectiveGroup->node->SetActive(isObjectiveOn);
  if (isObjectiveOn) objectiveGroup->Play("ShowUIBar");
  bossHP->node->SetActive(isBossHpOn);
  expBG->SetActive(!isBossHpOn);
}

void BattleProgressUI::UpdateTextKillCount(int killCount) {
  if (txtKillCount && txtKillCount->node->IsActive()) txtKillCount->Value(killCount);
}

/// It didn't count while it was hidden.
void BattleProgressUI::RefreshKillCount() {
  if (txtKillCount) txtKillCount->SetValue(BattleController::instance ? BattleController::instance->KillCount() : 0);
}

void BattleProgressUI::SetTextObjective(const std::string& text) {
  textObjective->SetColor({1, 1, 1, 1});  // the clock leaves it red
  textObjective->SetText(text);
}

// Needs a battle controller, since the clock is a component of its object.
void BattleProgressUI::SetSurvivalTime(int time, Callback<> onEnd) {
  auto* clock = BattleController::instance->Get<CountDownClockController>();
  clock->Init(time, textObjective, Localized("BATTLE_SURVIVAL_IN"), std::move(onEnd));
}

void BattleProgressUI::HideObjectiveGroup() {
  if (!objectiveGroup->node->IsActive()) return objectiveGroup->node->SetActive(false);
  // A second call while the clip runs lets it finish instead of starting it over.
  if (!hidingObjective.IsRunning()) hidingObjective = StartRoutine(HideObjective());
}

Routine BattleProgressUI::HideObjective() {
  co_await Seconds(objectiveGroup->Play("HideUIBar"));
  objectiveGroup->node->SetActive(false);
}

// ---- stages

void BattleProgressUI::ShowNextStageUI() {
  HideObjectiveGroup();
  // Stopped even if the node is hidden, so that IsShowingStages doesn't go on reporting an old
  // strip.
  movingStrip.Stop();
  if (node->IsActive()) movingStrip = StartRoutine(IEHideBuildingCount());
}

Routine BattleProgressUI::IEHideBuildingCount() {
  // ShowNextStageUI has just sent the objective away; the strip comes in only after that clip has
  // ended.
  co_await While([this] { return hidingObjective.IsRunning(); });
  co_await stageGroupUI->IEShow();
}

void BattleProgressUI::HideNextStageUI() {
  movingStrip.Stop();
  // A hidden node gets no routine, so the strip is switched off at once.
  if (!node->IsActive()) return stageGroupUI->node->SetActive(false);
  movingStrip = StartRoutine(stageGroupUI->IEHide());
}

// ---- boss

void BattleProgressUI::SetBossHpProgress(float fillAmount) { bossHP->imgHP->SetValue(fillAmount); }
void BattleProgressUI::ShakeBossHealthUI() { bossHP->Shake(); }

void BattleProgressUI::ToggleBossFires(bool isOn) {
  for (const Ref<Node>& fire : bossHP->fires) fire->SetActive(isOn);
}

}  // namespace Varnholt
