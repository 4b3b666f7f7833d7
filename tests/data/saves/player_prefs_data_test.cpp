/*
 * Checks the small states kept in the device's preferences: their defaults, the exact keys they
 * are stored under, and counts that lapse with the day. Some of them go elsewhere for a signed-in
 * player, so the tests for free draws and video packs also set up the app and its profile. The
 * world time is set by hand wherever a day or a moment decides the result.
 */
#include "game/data/saves/player_prefs_data.h"

#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/shop/shop_data_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using namespace PlayerPrefsData;

TEST_CASE_FIXTURE(DataFolder, "a fresh device has its defaults, and a switch is on only at 1") {
  CHECK(GetSoundSetting());
  CHECK(GetMusicSetting());
  // -1 stands for no choice made yet.
  CHECK(GetQualitySetting() == -1);
  CHECK(GetRerollCount() == 0);
  CHECK(IsFirstTimePlayingChapter());
  CHECK(GetShowHandCampMap());
  CHECK(!CheckNewHeroUnlocked(12));

  SetSoundSetting(false);
  CHECK(!GetSoundSetting());
  // Any number but 1 reads as off, so 2 doesn't turn the music on.
  Preferences::SetInt("musicSetting", 2);
  CHECK(!GetMusicSetting());
}

TEST_CASE_FIXTURE(DataFolder, "every state has the name that players' devices know it by") {
  // Each case sets one state to what is stored as 1 and reads it back, both through the
  // preferences and through its own getter. A key renamed in the code fails here, where on a
  // player's device the state would silently return to its default.
  struct Case {
    const char* key;
    std::function<void()> set;  // to 1
    // Getters that return a bool fit too, as `std::function` converts their result to 0 or 1.
    std::function<int()> get;
  };
  // Two keys hold the opposite of what their getter asks: `FirstTimePlayingChapter` and
  // `ShowHandCampMap` are 1 once the thing is over. Their getters are negated here so that every
  // case can expect 1.
  for (const Case& one : std::vector<Case>{
           {"soundSetting", [] { SetSoundSetting(true); }, GetSoundSetting},
           {"musicSetting", [] { SetMusicSetting(true); }, GetMusicSetting},
           {"qualitySetting", [] { SetQualitySetting(1); }, GetQualitySetting},
           {"rematch", [] { SetRematchCount(false, 1); }, [] { return GetRematchCount(false); }},
           {"rematchAds", [] { SetRematchCount(true, 1); }, [] { return GetRematchCount(true); }},
           {"reroll", [] { SetRerollCount(1); }, GetRerollCount},
           {"enableDebug", [] { Preferences::SetInt("enableDebug", 1); }, IsInDebug},
           {"enableAdsDebug", [] { SetAdsDebug(true); }, GetAdsDebug},
           {"enableConsole", [] { SetConsoleState(true); }, GetConsoleState},
           {"newHeroUnlocked12", [] { SetNewHeroUnlocked(12, true); }, [] { return CheckNewHeroUnlocked(12); }},
           {"timeShowStarterPack", [] { SetTimeShowStater(1); }, GetTimeShowStater},
           {"countShowStarterPackInDay", [] { SetCountShowStater(1); }, GetCountShowStater},
           {"showedStarter", [] { SetIsShowStater(true); }, GetIsShowStater},
           {"timeShowLimitedPack", [] { SetTimeShowLimitPack(1); }, GetTimeShowLimitPack},
           {"timeShowEventPack_x", [] { SetTimeShowEventPack("x", 1); }, [] { return GetTimeShowEventPack("x"); }},
           {"countShowEventPackInDay_x", [] { SetCountShowEventPack("x", 1); },
            [] { return GetCountShowEventPack("x"); }},
           {"showedEvent_x", [] { SetIsShowEventPack("x", true); }, [] { return GetIsShowEventPack("x"); }},
           {"isLoseBattle", [] { SetIsLoseBattle(true); }, GetIsLoseBattle},
           {"FirstTimePlayingChapter", [] { SetFirstTimePlayingChapter(false); },
            [] { return !IsFirstTimePlayingChapter(); }},
           {"ShowRatingPopup", [] { SetShowRatingPopup(true); }, [] { return GetShowRatingPopup(); }},
           {"ShowRatingPopup_Yes", [] { SetClickYesRatingPopup(true); }, GetClickYesRatingPopup},
           {"ShowRatingPopup_Chapter_3", [] { SetShowRatingPopup(3, true); }, [] { return GetShowRatingPopup(3); }},
           {"ShowHandCampMap", SetDoneShowHandCampMap, [] { return !GetShowHandCampMap(); }},
           {"FtueStepShop", [] { SetFtueStep("Shop", 1); }, [] { return GetFtueStep("Shop"); }},
           {"HasLostLastChapter", [] { SetHasLostLastChapter(true); }, GetHasLostLastChapter},
       }) {
    CAPTURE(one.key);
    // All cases share one set of preferences, so this also catches an earlier case that wrote to
    // this key.
    CHECK(!Preferences::Has(one.key));
    one.set();
    CHECK(Preferences::GetInt(one.key) == 1);
    CHECK(one.get() == 1);
  }
  // Three different dates, so that a date stored under another one's key would be noticed.
  SetRematchDate("1/5/2025");
  SetRerollDate("1/6/2025");
  SetShopCacheDate("1/7/2025");
  CHECK(Preferences::GetText("rematchDate") == GetRematchDate());
  CHECK(Preferences::GetText("rerollDate") == GetRerollDate());
  CHECK(Preferences::GetText("lastShopCache") == GetShopCacheDate());
  CHECK(GetShopCacheDate() == "1/7/2025");
}

TEST_CASE_FIXTURE(DataFolder, "daily counts begin anew with the day") {
  TestLoop loop;
  auto go = [](int day) { WorldTimeAPI::SetCurrentUtc(DateTime(2025, 1, day, 12, 0, 0, DateTime::Kind::Utc)); };
  go(5);
  // The second argument is returned when nothing has been counted today. Once something has, the
  // count itself is returned, 3 below and not 7.
  CHECK(GetDailyCountEvent("afk_rush_ads", 7) == 7);
  for (int count : {1, 2, 3}) CHECK(IncreaseDailyCountEvent("afk_rush_ads") == count);
  CHECK(GetDailyCountEvent("afk_rush_ads", 7) == 3);
  // The count is stored together with its day. Nothing clears it at midnight; it is simply ignored
  // when the day no longer matches.
  CHECK(Preferences::GetText("daily_event_afk_rush_ads_count") == R"({"Day":5,"Value":3})");
  go(6);
  // The stored record still says day 5 with a count of 3, so on day 6 the default is returned and
  // the next increase starts at 1.
  CHECK(GetDailyCountEvent("afk_rush_ads", 7) == 7);
  CHECK(IncreaseDailyCountEvent("afk_rush_ads") == 1);
  // A record cut off in the middle counts as none, and the count starts again at 1.
  Preferences::SetText("daily_event_afk_rush_ads_count", "{\"Day\":");
  CHECK(IncreaseDailyCountEvent("afk_rush_ads") == 1);
}

TEST_CASE_FIXTURE(DataFolder, "times of free draws travel with the profile of a signed-in player") {
  TestLoop loop;
  // Thirty hours back is far outside the five seconds that `isNow` allows, so the two possible
  // answers can't be confused.
  DateTime now(2025, 1, 5, 12, 0, 0, DateTime::Kind::Utc), last = now - TimeSpan::FromHours(30);
  WorldTimeAPI::SetCurrentUtc(now);
  auto& app = Qov::QovApp::Instance();
  app.profile = std::make_shared<VnUserProfile>();
  auto isNow = [](const DateTime& time) {
    // Some leeway is needed, because the getter and this comparison ask for the time at different
    // moments.
    return std::abs((time - WorldTimeAPI::GetCurrentDateTime()).TotalSeconds()) < 5;
  };
  SetFreeNormalGradeGachaDateTime(last.ToLocal());
  // Without a sign-in the time just set isn't returned; the getter answers with the current time.
  CHECK(isNow(GetFreeNormalGradeGachaDateTime()));
  app.isLoggedIn = true;
  SetFreeNormalGradeGachaDateTime(last.ToLocal());
  CHECK(GetFreeNormalGradeGachaDateTime() == last.ToLocal());
  // Free draws and those for ads keep separate times: setting the first leaves the second without
  // one, so it still answers with now.
  CHECK(isNow(GetAdsNormalGradeGachaDateTime()));
  SetAdsNormalGradeGachaDateTime(last);
  CHECK(GetAdsNormalGradeGachaDateTime() == last);
}

TEST_CASE_FIXTURE(DataFolder, "a new day for developers opens all packs that videos pay") {
  TestLoop loop;
  auto shop = std::make_unique<ShopData>();
  ShopPackData pack;
  pack.name = "Coins";
  shop->listPackGridAds = {pack};
  // The manager gets a bare pointer, and the test keeps the ownership of the shop data.
  NewNode("shop")->Add<ShopDataManager>()->shopData = shop.get();
  loop.Frame();
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.CreateDefaultProfile();
  app.isLoggedIn = true;
  // The key is made of the pack's name and `_Purchased`, so the pack in the list above and this
  // text have to agree.
  app.SetString("Coins_Purchased", "1/5/2025");
  Preferences::SetText("LastCollectTime", "1/5/2025");
  ResetDataPackAds();
  ResetTimeGoldMiner();
  CHECK(app.GetString("Coins_Purchased") == "");
  // The fallback `-` would show up if the key had been removed; it is expected to remain with its
  // text emptied.
  CHECK(Preferences::GetText("LastCollectTime", "-") == "");
}
