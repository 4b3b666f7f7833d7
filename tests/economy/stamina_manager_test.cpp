#include "game/economy/stamina_manager.h"

#include "game/core/time/world_time_api.h"
#include "game/economy/currency_manager.h"
#include "tests/data/tables/test_campaign.h"

using namespace Varnholt;

namespace {

/// Somebody with that much stamina, 12 minutes from the next point.
struct Tired {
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

}  // namespace

TEST_CASE("stamina grows back by the clock, and only up to the maximum") {
  struct Case {
    const char* what;
    int change, minutes, held, secondsToNext;
  };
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

TEST_CASE("neither a clock turned back nor another player's time keeps stamina from growing") {
  Tired player(3);
  player.stamina->SetupStamina();
  player.stamina->MinusStamina(20, "", "");
  player.PassClosed(-300);
  player.PassClosed(30);
  CHECK(player.Held() == 12);

  player.stamina->Pause = true;
  player.campaign.Profile().timeGetStamina = "3/1/2025 7:0:0";
  player.loop.Frame(2);
  CHECK(player.Held() == 12);
  player.stamina->CalculateStamina();  // as the counter of the home screen asks for
  CHECK(player.Held() == 30);
  CHECK(!player.stamina->Pause);

  player.stamina->MinusStamina(27, "", "");
  player.stamina->Pause = true;
  player.campaign.Profile().timeGetStamina = "3/5/2025 7:0:0";
  CHECK(player.stamina->EnoughStaminaToPlay());  // it grew during a battle
}
