/*
 * Checks what the squad collects while it is away and how claims pay it out, first on the
 * controller and then through the buttons. Away starts at local noon; tests move either the saved
 * start with SetOut or the clock with PassHours, and both run two frames so that the controller
 * can react. Periods turns the coins found into a number of full periods.
 */
#include "game/home/expedition/afk_collect_controller.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/home/home_ui.h"
#include "tests/backend/network_frame.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

/// Noon, and the squad has just set out.
struct Away : AtHome {
  Away() : AtHome(7) {
    while (!WorldTimeAPI::Instance()->IsTimeLoaded()) RunFrameWithNetwork();
    // The clock has to be set before SetOut, which reckons the start back from the current time.
    WorldTimeAPI::SetCurrentUtc(DateTime(2030, 3, 5, 12, 0, 0, DateTime::Kind::Local).ToUtc());
    SetOut();
  }
  // A negative value puts the start in the future: -1000 hours is more than 41 days ahead.
  void SetOut(double hoursAgo = 0) {
    Daily().latestReceiveAfkCollect = WorldTimeAPI::GetCurrentUtcDateTime() - TimeSpan::FromHours(hoursAgo);
    Frame(2);
  }
  void PassHours(double hours) {
    WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromHours(hours));
    Frame(2);
  }
  PlayerDailyReward& Daily() { return Qov::QovApp::Instance().profile->dailyRewardProfile; }
  /// How many periods the coins are worth that can be claimed.
  int Periods() {
    // Compares the first entries of both lists, so these must be the same currency.
    const std::vector<GameResource> found = squad.GetCurrentTimeCollectRewards();
    return found.empty() ? 0 : found[0].amount / squad.GetPeriodTimeCollectRewards()[0].amount;
  }

  // Members are initialised after the base class, so the home screen has been entered by the time
  // the instance is read.
  AfkCollectController& squad = *AfkCollectController::instance;
};

// A node that doesn't exist counts as hidden, whereas IsOpen needs its button to exist.
bool IsShown(std::string_view name) {
  const Node* node = FindNode(name);
  return node && node->IsActive();
}
bool IsOpen(std::string_view button) { return FindNode(button)->Get<Button>()->IsInteractable(); }

}  // namespace

TEST_CASE("the squad finds something in each full hour, up to eight, and says so once") {
  DataFolder device;
  Away game;
  int news = 0;
  TimeSpan longest;
  game.squad.onAfkDataUptime.Add([&] { ++news; });
  game.squad.onTickEvent.Add([&](TimeSpan time) { longest = std::max(longest, time); });
  int heard = 0;
  for (const auto& [minutes, periods] : {std::pair(59, 0), {61, 1}, {90, 1}, {150, 2}, {479, 7}, {481, 8}, {1200, 8}}) {
    CAPTURE(minutes);
    game.SetOut(minutes / 60.0);
    CHECK(game.Periods() == periods);
    // News is due once when the count differs from the case before, and not at all otherwise: 61
    // minutes bring one call, 90 minutes none, as both make one period.
    if (std::exchange(heard, periods) != periods) CHECK(std::exchange(news, 0) == 1);
    CHECK(news == 0);
  }
  // The last case is 20 hours away, but the time reported stops at eight.
  CHECK(longest == TimeSpan::FromHours(8));
  // Copied before the first claim, so the second call repeats the same claim with a date that is
  // already settled, and must be refused.
  const std::optional<DateTime> since = game.Daily().latestReceiveAfkCollect;
  CHECK(game.squad.ClaimTimeRewards(since));
  CHECK(!game.squad.ClaimTimeRewards(since));
  CHECK(game.Periods() == 0);
}

TEST_CASE("a new day brings new chances, whatever is left or still being paid") {
  DataFolder device;
  Away game;
  const std::optional<DateTime> since = game.Daily().latestUseAdsToAfkCollect;
  for (int left : {2, 1, 0}) {
    CHECK(game.squad.ClaimByAds(since));
    CHECK(game.squad.GetQuickCollectByAdsSlot() == left);
  }
  CHECK(!game.squad.ClaimByAds(since));
  CHECK(game.squad.ClaimByStamina(since));
  game.PassHours(12.1);
  // It is 00:06 of the next day. A claim that still carries yesterday's date is paid, but takes
  // none of the three new chances.
  CHECK(game.squad.ClaimByAds(since));
  CHECK(game.squad.GetQuickCollectByAdsSlot() == 3);
  CHECK(game.squad.GetQuickCollectByStaminaSlot() == 3);
}

TEST_CASE("no clock and no setting keeps the squad from finding anything") {
  DataFolder device;
  Away game;
  // The test runs from the top for each SUBCASE, so each starts with a fresh game and must recover
  // in the checks at the end: nothing found at first, one period after 1.1 hours.
  SUBCASE("it set out in the future") {
    game.SetOut(-1000);
    CHECK(game.Daily().latestReceiveAfkCollect > WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromDays(40));
    // Only once a server has told the time it is known whose clock was wrong.
    Destroy(WorldTimeAPI::Instance());
  }
  SUBCASE("it never set out") { game.Daily().latestReceiveAfkCollect.reset(); }
  SUBCASE("a period takes no time") { Qov::RemoteConfigSDK::Instance()->remoteConfigData.CooldownReceiveAfk = 0; }
  SUBCASE("nobody knows when chances came") { game.Daily().latestUseAdsToAfkCollect.reset(); }
  game.Frame(2);
  CHECK(game.Periods() == 0);
  game.PassHours(1.1);
  CHECK(game.Periods() == 1);
  CHECK(game.squad.GetQuickCollectByAdsSlot() == 3);
}

TEST_CASE("only what can be had can be tapped, and is paid once") {
  DataFolder device;
  Away game;
  HomeUI::OnAFKCollectBtnClick();
  game.Pass(1);
  CHECK(!IsOpen("Claim"));
  CHECK(IsShown("Nothing"));
  CHECK(!IsShown("Ready"));
  CHECK(IsShown("Chance"));

  game.PassHours(2.5);
  const int coins = game.squad.GetPeriodTimeRewardAmount(CurrencyType::Coin);
  CHECK(IsShown("Ready"));
  CHECK(!IsShown("Nothing"));
  // No frame runs between the two taps, so the second comes before the screen can react. The
  // balance below must still be that of two periods, paid once.
  for (int taps = 0; taps < 2; ++taps) Press("Claim");
  game.Pass(1);
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin) == 2 * coins);
  CHECK(!IsOpen("Claim"));

  // Brings stamina to exactly 9. A rush costs 5, which leaves 4, too little for the second tap.
  StaminaManager::Instance()->AddStamina(9 - CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Stamina));
  game.Daily().currentAfkCollectByAdsSlot = 0;
  Press("Rush");
  game.Pass(0.5f);
  CHECK(!FindNode("ForVideo")->FindChild("Go")->Get<Button>()->IsInteractable());
  CHECK(!IsShown("Chance"));
  Button& forEnergy = *FindNode("ForEnergy")->FindChild("Go")->Get<Button>();
  for (int taps = 0; taps < 2; ++taps) forEnergy.Click();  // the second can't be paid
  game.Pass(1);
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Stamina) == 4);
  // Two periods from the claim and eight from the one rush that was paid.
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin) == 10 * coins);
  CHECK(!forEnergy.IsInteractable());
  CHECK(game.squad.GetQuickCollectByStaminaSlot() == 2);
  Press("Back");
  game.Pass(0.5f);
  CHECK(IsShown("Claim"));
  Press("Close");
  game.Pass(1);
  CHECK(!FindNode("Journey"));
}
