/*
 * Taps two buttons of the debug menu and compares the profile before and after. A skipped day
 * shows as stored dates that moved back by one, which makes rewards and stamina look a day old.
 * The other button raises the heroes and the reached level together.
 */
#include <doctest/doctest.h>

#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/popup_stamina.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;
using Qov::QovApp;

TEST_CASE("at a tap the next day comes, and a team is fit for chapter 11") {
  Testbed game("--dev --player regular --size 54x96");
  game.Do("frame-rate 20\nwait Heroes 60\npass 2");
  VnUserProfile& profile = *QovApp::Instance().profile;
  const int today = WorldTimeAPI::GetCurrentDateTime().DayOfYear();
  // Stores a stamina change of today, so that there is a date to move: day 152 has to read 151
  // after the tap.
  QovApp::Instance().SetSerialize(PopupStamina::StaminaKey, PopupStaminaData{{}, 3, 3, today}, false);
  // A copy, because the tap changes the live profile, which `after` refers to.
  const PlayerDailyReward before = profile.dailyRewardProfile;
  const int daysOfEvent = profile.carnivalQuest.countingDay;

  game.Do("tap OnBtn\ntap Debug\ntap Next day");
  const PlayerDailyReward& after = profile.dailyRewardProfile;
  CHECK(after.dateClaimDailyReward == before.dateClaimDailyReward - 1);
  CHECK(after.dateReceiveResourceRushTicket == before.dateReceiveResourceRushTicket - 1);
  CHECK(after.dayInit == before.dayInit - 1);
  CHECK(after.currentAfkCollectByAdsSlot == 3);
  CHECK((WorldTimeAPI::GetCurrentUtcDateTime() - *after.latestReceiveAfkCollect).TotalHours() >= 24);
  CHECK(profile.carnivalQuest.countingDay == daysOfEvent + 1);
  CHECK(profile.GetSerialize(PopupStamina::StaminaKey, PopupStaminaData()).dayResetStaminaChange == today - 1);

  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  game.Do("tap OnBtn\ntap btnHero\ntap Fit for 11");
  for (int id : {1, 2}) {
    const HeroData& hero = *heroes.GetHeroData(id);
    // A rarity that ends below level 40 sets the limit: with a maximum of 30, min(40, 30) is 30.
    CHECK(hero.level == std::min(40, heroes.GetMaxLevel(hero.rarity)));
    CHECK(hero.limitBreak == GameLimitBreak::LB3);
  }
  // Counted from 0, so 10 is chapter 11.
  CHECK(profile.rpgLevel == 10);
}
