/*
 * Runs what the screens of victory and defeat have in common, from the fade-in to the way out.
 * Open counts the opening and hands over to a loader of the derived panel, which can wait for the
 * backend with AwaitPay and then show the settled pay as tiles beside a bar of destroyed
 * buildings. The player may leave or change during a wait, so the code checks for that before it
 * goes on. The animations run in real time, and a way out is refused once the transition is
 * closing.
 */
#include "game/battle/results/result_panel.h"

#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/battle_settlement.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/item_reward_battle.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

using Qov::QovApp;

constexpr float firstTileDelay = 0.5f, nextTileDelay = 0.13f, tilePopTime = 0.3f;  // seconds

bool ResultPanel::IsGameMode() {
  return BattleController::IsMode(BattleMode::Defender) || BattleController::IsMode(BattleMode::Tower) ||
         BattleController::IsMode(BattleMode::FarmResources);
}

std::string ResultPanel::NameOfStage(int number) {
  return Localized(BattleController::IsMode(BattleMode::Tower) ? "LEARNED_FLOOR" : "STAGE", {number});
}

Task<> ResultPanel::Open(const char* event, const char* counter) {
  CoreAnalytic::SafeLogEvent(false, event);
  const int count = Preferences::GetInt(counter) + 1;
  // The same key holds the count on the device and names the user property in the reports.
  Preferences::SetInt(counter, count);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty(counter, std::to_string(count));
  content->SetAlpha(0);
  // Until the fade is complete the battle shows through the panel, so its heroes are hidden only
  // at the end.
  Tween::Fade(content, 1, time).InRealTime().OnEnd([this] { HideBattle(); });
  // With nobody to pay, no loader runs and the way home opens at once.
  if (BattleSettlement::IsForSomebody()) try {
      Task<> load = IsGameMode() ? LoadDataGameMode() : LoadData();
      // Awaited inside the try, so that a failure in the loader also leads to the button. Routines
      // that the loader merely starts are not covered.
      co_await load;
    } catch (const std::exception&) {
      // The panel may have been destroyed during the wait, and then its button must not be
      // touched.
      if (!IsAlive()) co_return;
      LogError("while the result was shown", std::current_exception());
      ShowButtons();
    }
  else
    ShowButtons();
}

void ResultPanel::HideBattle() {
  if (CharacterGroupController::instance) CharacterGroupController::instance->HideAllHeroVisual();
}

void ResultPanel::ShowButtons() { btnHome->node->SetActive(true); }

// ---- what the backend has to say

Task<bool> ResultPanel::AwaitPay() {
  BattleSettlement& settlement = *BattleController::instance->settlement;
  // A copy, because the signed-in player can change while the backend is asked, and the pay of one
  // must not be shown to another.
  const std::string player = QovApp::Instance().id;
  auto goesOn = [&] { return IsAlive() && QovApp::Instance().id == player; };
  while (!co_await settlement.FetchRest()) {
    if (!goesOn()) co_return false;
    // A raid that has paid nothing yet has nothing to show, so giving up there leads to the main
    // menu and returns false. In other cases giving up returns true, and the panel goes on with
    // what is already paid.
    const bool isRaid = BattleController::IsMode(BattleMode::Pvp) && settlement.Paid().empty();
    if (co_await AskToTryAgain(isRaid ? AskAboutRaid : AskAboutGear)) continue;
    if (goesOn() && isRaid) OnException();
    co_return goesOn() && !isRaid;
  }
  co_return goesOn();
}

/// What it says now may be that the player is signed out.
static bool IsMessageBoxFree() { return !NotificationController::instance->IsShowing(); }

void ResultPanel::AskAboutGear(NotificationController& box, Callback<> again, Callback<> without) {
  box.SetErrorTitle()
      .SetText(Localized("RESULT_GEAR_FAILED"))
      .WithYesButton(Localized("RETRY"), std::move(again))
      .WithNoButton(Localized("RESULT_GO_ON"), std::move(without));
}

// Leaving by the exit button counts as giving up, just as the second button does in AskAboutGear.
void ResultPanel::AskAboutRaid(NotificationController& box, Callback<> again, Callback<> without) {
  box.SetInformationTitle()
      .SetText(Localized("RESULT_NO_SERVER"))
      .WithYesButton(Localized("OK"), std::move(again))
      .WithExitButton(std::move(without));
}

/// False, too, when the player leaves without an answer.
Task<bool> ResultPanel::AskToTryAgain(Question question) {
  // Another message may be open, and setting up the box now would overwrite it.
  co_await Until(IsMessageBoxFree);
  if (!IsAlive()) co_return false;
  // The answer to an earlier question would otherwise end the wait below at once.
  triesAgain.reset();
  NotificationController& box = NotificationController::instance->Initialize();
  question(box, {this, [this] { triesAgain = true; }}, {this, [this] { triesAgain = false; }});
  box.Show();
  co_await Until([&] { return !IsAlive() || triesAgain; });
  co_return triesAgain.value_or(false);
}

// ---- what is shown

Routine ResultPanel::InitRewardUIs(Ref<Node> row) {
  // A copy, so that the tiles, which appear over many frames, keep to one list.
  const std::vector<GameResource> resources = BattleController::instance->settlement->Paid();
  for (Node* old : row->Children()) Destroy(old);
  itemRewardBattles.clear();
  for (size_t i = 0; i < resources.size(); ++i)  // all hold their places from the start
    itemRewardBattles.emplace_back(Copy(itemRewardPrefab, row.Get()))->node->SetLocalScale(0);
  // Needs all the tiles in the row already, since it measures the row's height.
  FitList(*row);
  for (size_t i = 0; i < resources.size(); ++i) {
    // Three tiles appear after about 0.5, 0.63 and 0.76 seconds.
    co_await RealSeconds(i == 0 ? firstTileDelay : nextTileDelay);
    itemRewardBattles[i]->SetData(resources[i]);
    Tween::Scale(itemRewardBattles[i]->node, 1, tilePopTime).With(Ease::OutBack).InRealTime();
    PlayTileSound();
  }
}

void ResultPanel::FitList(Node& row) const {
  row.Parent()->Parent()->SetActive(!itemRewardBattles.empty());  // with its title
  if (itemRewardBattles.empty()) return;
  Layout::Rebuild(AreaOf(*node));
  Layout::Rebuild(AreaOf(row));
  Rectangle& view = AreaOf(*row.Parent());
  const float taken = BattleController::instance->GetTotalBuilding() > 0 ? AreaOf(*buildingRow).Height() : 0;
  // If the row of buildings is 100 high, the list gets at most 460 - 100 = 360. A list of 250
  // keeps its 250, and a longer one is cut to the limit.
  view.SetSize({0, std::min(AreaOf(row).Height(), mostListHeight - taken)});
}

Routine ResultPanel::IERunProgressBar() {
  const int total = BattleController::instance->GetTotalBuilding();
  const int destroyed = BattleController::instance->GetDestroyedBuilding();
  buildingRow->SetActive(total > 0);
  txtAmountBuilding->SetText(Format("{0}/{1}", {destroyed, total}));
  imgPercent->SetValue(0);
  // 3 of 4 buildings fill the bar to 0.75. Without buildings the target is 0, which avoids
  // dividing by zero.
  co_await Tween::Slide(imgPercent, total > 0 ? float(destroyed) / float(total) : 0, timeProgressBar).InRealTime();
}

// ---- ways out

static bool IsCurtainCalled() { return TransitionFX::Instance()->isClosing; }

void ResultPanel::Leave(const std::function<void()>& way) {
  // Until some way has started the transition, another can still be taken, so a way that costs
  // something should start it before it returns.
  if (!IsCurtainCalled()) way();
}

void ResultPanel::OnException() {
  if (IsCurtainCalled()) return;
  GameEventManager::Instance()->isNeedFadeOut = true;
  SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, false);
}

}  // namespace Varnholt
