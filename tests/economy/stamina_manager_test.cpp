/*
 * Moves a set clock and checks how much stamina has grown, at one point per 12 minutes up to 30.
 * The amount lies in the wallet and the profile, the time it is reckoned from lies in the profile,
 * and SetupStamina or CalculateStamina turns the time gone by into points. Spending and growing
 * touch the same two values, so much here is about which of them happens first.
 */
#include "game/economy/stamina_manager.h"

#include "game/core/events/event_dispatcher.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/currency_manager.h"
#include "tests/data/tables/test_campaign.h"

using namespace Varnholt;

namespace {

/// Somebody with that much stamina, 12 minutes from the next point.
struct Tired {
  // An empty time stands for a player whose stamina was never reckoned; the first SetupStamina
  // then fills it from 3 to 30.
  explicit Tired(int held) {
    WorldTimeAPI::SetCurrentUtc(DateTime(2025, 3, 5, 12, 0, 0, DateTime::Kind::Utc));
    campaign.Profile().currencies = {{{}, int(CurrencyType::Stamina), held}};
    campaign.Profile().timeGetStamina = "";
    Node* managers = NewNode("managers");
    wallet = managers->Add<CurrencyManager>();
    stamina = managers->Add<StaminaManager>();
    wallet->Setup(campaign.Profile());
  }
  int Held() const { return wallet->GetCurrencyAmount(CurrencyType::Stamina); }
  /// With the game closed.
  void PassClosed(int minutes) {
    stamina->OnUserSignOut();
    WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromMinutes(minutes));
    stamina->SetupStamina();
  }

  TestLoop loop;
  TestCampaign campaign{1};
  CurrencyManager* wallet;
  StaminaManager* stamina;
};

/// As the screens of the home do.
struct Nosy : Component {
  void Ask() { StaminaManager::Instance()->CalculateStamina(); }
  FIELDS(Nosy)
};

}  // namespace

TEST_CASE("stamina grows back by the clock, and only up to the maximum") {
  struct Case {
    const char* what;
    int change, minutes, held, secondsToNext;
  };
  // In the first case 10 are left after spending; 30 minutes give 2 points and leave 6 minutes
  // over, so 360 seconds remain to the next one. In the last case 31 are asked for and 30 held, so
  // nothing is taken at all.
  for (const Case& one :
       {Case{"the unfinished part of a point stays", -20, 30, 12, 360}, Case{"the last point", -1, 100, 30, 0},
        Case{"more than the maximum stays, and does not grow", 5, 100, 35, 0},
        Case{"what isn't there can't be spent", -31, 0, 30, 0}}) {
    INFO(one.what);
    Tired player(3);
    player.stamina->SetupStamina();  // the first time, so all of it
    CHECK(player.Held() == 30);
    one.change < 0 ? player.stamina->MinusStamina(-one.change, "", "") : player.stamina->AddStamina(one.change);
    player.PassClosed(one.minutes);
    player.loop.Frame(2);
    CHECK(player.Held() == one.held);
    CHECK(std::round(player.stamina->CooldownTime()) == one.secondsToNext);
    CHECK(player.campaign.Profile().currencies[0].amount == one.held);
  }
}

TEST_CASE(
    "what a clock has given ahead of time is made up for, and no wrong clock stops stamina for longer than a day") {
  Tired player(3);
  player.stamina->SetupStamina();
  player.stamina->MinusStamina(20, "", "");
  // Going back 300 minutes and forward again must yield nothing, or turning the clock would be a
  // source of stamina. The 30 minutes after that count as usual, from 10 to 12.
  player.PassClosed(-300);
  player.PassClosed(300);
  CHECK(player.Held() == 10);
  player.PassClosed(30);
  CHECK(player.Held() == 12);
  // A stored time years ahead would stop growth until then. Setting up once puts it right, so the
  // next 24 minutes give 2 points.
  player.campaign.Profile().timeGetStamina = "3/1/2031 7:0:0";
  player.PassClosed(0);
  player.PassClosed(24);
  CHECK(player.Held() == 14);
}

TEST_CASE("the time it takes to spend stamina gives none") {
  Tired player(3);
  player.stamina->SetupStamina();
  player.PassClosed(600);  // full all the time
  // This listener asks for a calculation in the middle of spending. The 600 minutes at full must
  // not count as time to grow, or the 10 points would come straight back.
  EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, NewNode("counter")->Add<Nosy>(), &Nosy::Ask);
  player.stamina->MinusStamina(10, "", "");
  CHECK(player.Held() == 20);

  player.stamina->Pause = true;
  player.stamina->AddStamina(9);
  WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromMinutes(60));
  // Growth is settled before the price is taken: 29 grows to 30, where it is capped, and 20 are
  // left. Taken the other way round, 19 plus the 5 points of an hour would make 24.
  player.stamina->MinusStamina(10, "", "");  // there was room for one point before
  CHECK(player.Held() == 20);
}

TEST_CASE("stamina rests during a battle, and has grown once somebody asks") {
  Tired player(3);
  player.stamina->SetupStamina();
  player.stamina->MinusStamina(18, "", "");
  player.stamina->Pause = true;
  player.campaign.Profile().timeGetStamina = "3/1/2025 7:0:0";
  // While paused, frames add nothing although the stored time is days old. An explicit
  // CalculateStamina does add it, and ends the pause.
  player.loop.Frame(2);
  CHECK(player.Held() == 12);
  player.stamina->CalculateStamina();  // as the counter of the home screen asks for
  CHECK(player.Held() == 30);
  CHECK(!player.stamina->Pause);

  player.stamina->MinusStamina(27, "", "");
  player.stamina->Pause = true;
  WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromMinutes(30));
  CHECK(player.stamina->EnoughStaminaToPlay());
}
