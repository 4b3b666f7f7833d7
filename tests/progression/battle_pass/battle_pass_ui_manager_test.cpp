/*
 * Checks that the season countdown, on the pass screen and in the premium offer alike, follows the
 * clock across a long gap. 48.5 hours show as 2 days and 0 hours, with the half hour cut off.
 */
#include "game/progression/battle_pass/battle_pass_ui_manager.h"
#include "engine/ui/label.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

TEST_CASE("a season goes on while the app is away") {
  DataFolder device;
  AtHome home(7);
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
  const TimeSpan left = TimeSpan::FromHours(48.5);
  BattlePassManager::instance->LoadData(BattlePassSeasonDto{.id = 2, .name = "Lanterns", .endedAt = now + left}, {});
  AddressableSceneManager::LoadSceneAddictive(SceneName::UIBATTLEPASS);
  home.Pass(0.5f);
  Press("GetPremium");
  const Label& onScreen = *Inside("BattlePassScreen", "TimeLeft").Get<Label>();
  const Label& inOffer = *Inside("BattlePassPopups", "SeasonEnd").Get<Label>();
  CHECK(onScreen.Text() == "02d 00h");
  CHECK(inOffer.Text().ends_with("02d 00h</color>"));

  // One frame lasts five hours, leaving 43.5, or 1 day and 19 hours. The normal step returns
  // before waiting for the next count.
  Time::SetFixedFrame(5 * 3600);
  home.Frame();
  Time::SetFixedFrame(Time::step);
  home.Pass(BattlePassUIManager::secondsBetweenCounts);
  CHECK(onScreen.Text() == "01d 19h");
  CHECK(inOffer.Text().ends_with("01d 19h</color>"));
}
