/*
 * Checks what is remembered about a player: switches and daily counts in Preferences, and times of
 * free draws in the profile. Values are read back through the getters or straight from Preferences
 * by key, which also pins down how the keys are spelled. Where the day or the hour matters, the
 * test sets the clock of WorldTimeAPI first.
 */
#include "game/data/player_prefs_data.h"

#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/economy/shop_data_manager.h"
#include "game/startup/world_time_api.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using namespace PlayerPrefsData;

TEST_CASE_FIXTURE(DataFolder, "a fresh device has its defaults, and switches stay as they are set") {
  CHECK(GetSoundSetting());
  CHECK(GetMusicSetting());
  CHECK(GetQualitySetting() == -1);
  CHECK(GetRerollCount() == 0);
  CHECK(IsFirstTimePlayingChapter());
  CHECK(GetShowHandCampMap());
  CHECK(!CheckNewHeroUnlocked(12));

  SetSoundSetting(false);
  SetFirstTimePlayingChapter(false);
  SetDoneShowHandCampMap();
  SetNewHeroUnlocked(12, true);
  SetShowRatingPopup(3, true);
  SetRematchCount(true, 2);
  CHECK(!GetSoundSetting());
  CHECK(!IsFirstTimePlayingChapter());
  CHECK(!GetShowHandCampMap());
  CHECK(Preferences::GetInt("newHeroUnlocked12") == 1);
  CHECK(Preferences::GetInt("ShowRatingPopup_Chapter_3") == 1);
  CHECK(!GetShowRatingPopup());
  CHECK(GetRematchCount(false) == 0);
  CHECK(GetRematchCount(true) == 2);
  // 2 doesn't count as on, so it isn't enough for the number to differ from zero.
  Preferences::SetInt("musicSetting", 2);
  CHECK(!GetMusicSetting());
}

TEST_CASE_FIXTURE(DataFolder, "daily counts begin anew with the day") {
  TestLoop loop;
  auto go = [](int day) { WorldTimeAPI::SetCurrentUtc(DateTime(2025, 1, day, 12, 0, 0, DateTime::Kind::Utc)); };
  go(5);
  // 7 is the answer while nothing has been counted today; it isn't where the count starts, which
  // goes 1, 2, 3.
  CHECK(GetDailyCountEvent("afk_rush_ads", 7) == 7);
  for (int count : {1, 2, 3}) CHECK(IncreaseDailyCountEvent("afk_rush_ads") == count);
  CHECK(GetDailyCountEvent("afk_rush_ads", 7) == 3);
  CHECK(Preferences::GetText("daily_event_afk_rush_ads_count") == R"({"Day":5,"Value":3})");
  go(6);
  CHECK(GetDailyCountEvent("afk_rush_ads", 7) == 7);
  CHECK(IncreaseDailyCountEvent("afk_rush_ads") == 1);
  // A record cut off in the middle counts as none, and the count starts again at 1.
  Preferences::SetText("daily_event_afk_rush_ads_count", "{\"Day\":");
  CHECK(IncreaseDailyCountEvent("afk_rush_ads") == 1);
}

TEST_CASE_FIXTURE(DataFolder, "times of free draws travel with the profile of a signed-in player") {
  TestLoop loop;
  DateTime now(2025, 1, 5, 12, 0, 0, DateTime::Kind::Utc), last = now - TimeSpan::FromHours(30);
  WorldTimeAPI::SetCurrentUtc(now);
  auto& app = Qov::QovApp::Instance();
  app.profile = std::make_shared<VnUserProfile>();
  auto isNow = [](const DateTime& time) {
    // The clock may run on between the two readings, hence the five seconds.
    return std::abs((time - WorldTimeAPI::GetCurrentDateTime()).TotalSeconds()) < 5;
  };
  SetFreeNormalGradeGachaDateTime(last.ToLocal());
  // Signed out, the time from 30 hours ago isn't read back; the present one is.
  CHECK(isNow(GetFreeNormalGradeGachaDateTime()));
  app.isLoggedIn = true;
  SetFreeNormalGradeGachaDateTime(last.ToLocal());
  CHECK(GetFreeNormalGradeGachaDateTime() == last.ToLocal());
  CHECK(isNow(GetAdsNormalGradeGachaDateTime()));
}

TEST_CASE_FIXTURE(DataFolder, "a new day for developers opens all packs that videos pay") {
  TestLoop loop;
  auto shop = std::make_unique<ShopData>();
  ShopPackData pack;
  pack.name = "Coins";
  shop->listPackGridAds = {pack};
  NewNode("shop")->Add<ShopDataManager>()->shopData = shop.get();
  loop.Frame();
  Preferences::SetText("Coins_Purchased", "1/5/2025");
  Preferences::SetText("LastCollectTime", "1/5/2025");
  ResetDataPackAds();
  ResetTimeGoldMiner();
  // The entries are emptied, not removed: a missing key would give the "-". The key is the pack's
  // name with _Purchased behind it.
  CHECK(Preferences::GetText("Coins_Purchased", "-") == "");
  CHECK(Preferences::GetText("LastCollectTime", "-") == "");
}
