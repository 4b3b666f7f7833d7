/*
 * Keeps small per-device values in Preferences under text keys, and the part that must follow the
 * player in the profile behind QovApp. Most setters go through Keep, which flushes at once, while
 * those that call SetInt or SetText directly leave the writing to a later flush. Tutorial steps
 * live in both places: SetFtueStep writes them, and TakeFtueSteps reconciles the two after a
 * sign-in. Daily counts are stored together with their day, so they expire by comparison and need
 * no reset. Draw times are kept in the profile alone and checked against the world clock when
 * read.
 */
#include "game/data/saves/player_prefs_data.h"

#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

/// A count and the day of the year it belongs to.
struct DailyRotateData : UpperCaseRecord {
  int day = 0;
  int value = 0;
  FIELDS(DailyRotateData, day, value)
};

namespace PlayerPrefsData {

using namespace Preferences;

// Only a stored 1 is on. A missing key gives the default, which turns from bool into 0 or 1 for
// the lookup.
static bool IsOn(const std::string& key, bool otherwise = false) { return GetInt(key, otherwise) == 1; }

// Flushes right away, so the value doesn't wait for a later flush to be written.
static void Keep(const std::string& key, int value) {
  SetInt(key, value);
  Flush();
}
static void Keep(const std::string& key, const std::string& text) {
  SetText(key, text);
  Flush();
}

// Sound and music are on until a setting is stored, unlike the other switches here, which begin as
// off.
bool GetSoundSetting() { return IsOn("soundSetting", true); }
void SetSoundSetting(bool isOn) { Keep("soundSetting", isOn); }
bool GetMusicSetting() { return IsOn("musicSetting", true); }
void SetMusicSetting(bool isOn) { Keep("musicSetting", isOn); }
int GetQualitySetting() { return GetInt("qualitySetting", -1); }
void SetQualitySetting(int qualityIndex) { Keep("qualitySetting", qualityIndex); }

// Date and count are separate keys, and nothing here clears the count when the date changes. The
// caller has to compare the date and write both.
std::string GetRematchDate() { return GetText("rematchDate"); }
void SetRematchDate(const std::string& dateString) { Keep("rematchDate", dateString); }
int GetRematchCount(bool isAds) { return GetInt(isAds ? "rematchAds" : "rematch"); }
void SetRematchCount(bool isAds, int count) { Keep(isAds ? "rematchAds" : "rematch", count); }
std::string GetRerollDate() { return GetText("rerollDate"); }
void SetRerollDate(const std::string& dateString) { Keep("rerollDate", dateString); }
int GetRerollCount() { return GetInt("reroll"); }
void SetRerollCount(int count) { Keep("reroll", count); }

bool IsInDebug() { return IsOn("enableDebug"); }
bool GetAdsDebug() { return IsOn("enableAdsDebug"); }
void SetAdsDebug(bool state) { SetInt("enableAdsDebug", state); }
bool GetConsoleState() { return IsOn("enableConsole"); }
void SetConsoleState(bool state) { SetInt("enableConsole", state); }

std::string GetShopCacheDate() { return GetText("lastShopCache"); }
void SetShopCacheDate(const std::string& dateString) { Keep("lastShopCache", dateString); }

bool CheckNewHeroUnlocked(int heroId) { return IsOn("newHeroUnlocked" + std::to_string(heroId)); }
void SetNewHeroUnlocked(int heroId, bool isNew) { Keep("newHeroUnlocked" + std::to_string(heroId), isNew); }

int GetTimeShowStater() { return GetInt("timeShowStarterPack"); }
void SetTimeShowStater(int value) { Keep("timeShowStarterPack", value); }
int GetCountShowStater() { return GetInt("countShowStarterPackInDay"); }
void SetCountShowStater(int count) { Keep("countShowStarterPackInDay", count); }
bool GetIsShowStater() { return IsOn("showedStarter"); }
void SetIsShowStater(bool isShow) { Keep("showedStarter", isShow); }
int GetTimeShowLimitPack() { return GetInt("timeShowLimitedPack"); }
void SetTimeShowLimitPack(int value) { Keep("timeShowLimitedPack", value); }
int GetTimeShowEventPack(const std::string& eventPack) { return GetInt("timeShowEventPack_" + eventPack); }
void SetTimeShowEventPack(const std::string& eventPack, int value) { Keep("timeShowEventPack_" + eventPack, value); }
int GetCountShowEventPack(const std::string& eventPack) { return GetInt("countShowEventPackInDay_" + eventPack); }
void SetCountShowEventPack(const std::string& eventPack, int count) {
  Keep("countShowEventPackInDay_" + eventPack, count);
}
bool GetIsShowEventPack(const std::string& eventPack) { return IsOn("showedEvent_" + eventPack); }
void SetIsShowEventPack(const std::string& eventPack, bool isShow) { Keep("showedEvent_" + eventPack, isShow); }
bool GetIsLoseBattle() { return IsOn("isLoseBattle"); }
void SetIsLoseBattle(bool isLost) { Keep("isLoseBattle", isLost); }

bool GetShowRatingPopup() { return IsOn("ShowRatingPopup"); }
void SetShowRatingPopup(bool state) { SetInt("ShowRatingPopup", state); }
bool GetShowRatingPopup(int chapter) { return IsOn("ShowRatingPopup_Chapter_" + std::to_string(chapter)); }
void SetShowRatingPopup(int chapter, bool state) {
  SetInt("ShowRatingPopup_Chapter_" + std::to_string(chapter), state);
}
bool GetClickYesRatingPopup() { return IsOn("ShowRatingPopup_Yes"); }
void SetClickYesRatingPopup(bool state) { SetInt("ShowRatingPopup_Yes", state); }

// Stored the other way round: 0 or no key means that it is still the first time, so a new device
// needs no entry. Passing false stores 1.
bool IsFirstTimePlayingChapter() { return GetInt("FirstTimePlayingChapter") == 0; }
void SetFirstTimePlayingChapter(bool isFirst) { Keep("FirstTimePlayingChapter", !isFirst); }
bool GetHasLostLastChapter() { return IsOn("HasLostLastChapter"); }
void SetHasLostLastChapter(bool hasLost) { SetInt("HasLostLastChapter", hasLost); }
// Inverted as well: a missing key means the hand is still to be shown, and 1 means done.
bool GetShowHandCampMap() { return GetInt("ShowHandCampMap") == 0; }
void SetDoneShowHandCampMap() { Keep("ShowHandCampMap", 1); }

// ---- steps of the tutorial

constexpr const char* presentedFeatures[] = {"HeroManagement", "Relic",       "BattlePass", "Shop",
                                             "Training",       "NewTeamSlot", "GameMode",   "TowerDefender"};

// The same key serves the preferences and the profile, so a feature's name must not change once
// steps are stored under it.
static std::string StepKey(const std::string& feature) { return "FtueStep" + feature; }

int GetFtueStep(const std::string& feature) { return GetInt(StepKey(feature)); }

void SetFtueStep(const std::string& feature, int step) {
  Keep(StepKey(feature), step);
  // Features outside the list stay on this device only, and TakeFtueSteps won't touch them either.
  if (std::ranges::count(presentedFeatures, feature)) Qov::QovApp::Instance().SetInt(StepKey(feature), step);
}

// The feature comes by value because the coroutine still needs it after the wait, when a caller's
// string could be gone.
Task<> SetFtueStepOfGift(std::string feature, int step) {
  Qov::QovApp& app = Qov::QovApp::Instance();
  // Remembered before the wait, since another player may be signed in by the time the save is
  // done.
  const std::string player = app.id;
  app.SetInt(StepKey(feature), step);
  co_await app.SaveBeforeUpload();
  // The device follows only after the save. If the save throws, this line isn't reached and the
  // device keeps its old step; if the player has changed, the step isn't written over the new
  // player's.
  if (app.id == player) Keep(StepKey(feature), step);
}

void TakeFtueSteps(bool isSamePlayer) {
  for (const std::string feature : presentedFeatures) {
    const int here = GetFtueStep(feature), kept = Qov::QovApp::Instance().GetInt(StepKey(feature), 0);
    // Say the device has step 3 and the profile 1. For the same player the result is 3, which is
    // then written to the profile as well. For another player it is 1, the device falls back to it
    // and the profile needs no write.
    const int step = isSamePlayer ? std::max(here, kept) : kept;
    SetInt(StepKey(feature), step);
    if (step != kept) Qov::QovApp::Instance().SetInt(StepKey(feature), step);
  }
}

// ---- counts of a day

static std::string DailyKey(const std::string& prefix) { return "daily_event_" + prefix + "_count"; }

int GetDailyCountEvent(const std::string& prefix, int defaultValue) {
  try {
    auto counted = FromJson<DailyRotateData>(GetText(DailyKey(prefix), "{}"));
    // A count from another day is ignored, not erased; the next increase overwrites it. Text that
    // can't be parsed gives the default as well.
    return counted.day == PlayerDay::Today() ? counted.value : defaultValue;
  } catch (const DataError&) {
    return defaultValue;
  }
}

int IncreaseDailyCountEvent(const std::string& prefix) {
  DailyRotateData counted;
  counted.day = PlayerDay::Today();
  // Starts from 0 whatever default readers use. After a 5 from yesterday the first call today
  // stores and returns 1, the second 2.
  counted.value = GetDailyCountEvent(prefix, 0) + 1;
  SetText(DailyKey(prefix), ToJson(counted));
  return counted.value;
}

// ---- in the profile

constexpr const char *freeDraw = "FreeNormalGradeGachaDateTime", *drawForVideo = "AdsNormalGradeGachaDateTime";

/// Now, too, when a clock that ran ahead has written it.
static DateTime GetGachaTime(const std::string& key) {
  // The time is stored as decimal text of its binary form. Empty or unreadable text leaves no
  // time, and the result is then the present.
  std::optional<int64_t> binary = ParseInteger(Qov::QovApp::Instance().GetString(key));
  std::optional<DateTime> time = binary ? DateTime::FromBinary(*binary) : std::nullopt;
  const DateTime now = WorldTimeAPI::GetCurrentDateTime();
  const TimeSpan wait = TimeSpan::FromMinutes(Qov::RemoteConfigSDK::Values().freeNormalGradeTimeInMinutes);
  // A time at least two waits ahead is taken as wrong, but only once the world clock is told, as
  // otherwise the present itself may be off. With a wait of 60 minutes at 12:00, a stored 13:59 is
  // kept, while 14:00 or later gives 12:00.
  const bool isWrong = time && *time >= now + wait + wait && WorldTimeAPI::IsTold();
  return time && !isWrong ? *time : now;
}
static void SetGachaTime(const std::string& key, const DateTime& time) {
  // ToBinary must stay paired with FromBinary in GetGachaTime, or stored times can't be read back.
  Qov::QovApp::Instance().SetString(key, std::to_string(time.ToBinary()));
  Flush();
}
DateTime GetFreeNormalGradeGachaDateTime() { return GetGachaTime(freeDraw); }
void SetFreeNormalGradeGachaDateTime(const DateTime& time) { SetGachaTime(freeDraw, time); }
DateTime GetAdsNormalGradeGachaDateTime() { return GetGachaTime(drawForVideo); }
void SetAdsNormalGradeGachaDateTime(const DateTime& time) { SetGachaTime(drawForVideo, time); }
std::string NameOfNextDraw(bool isForVideo) {
  const std::string key = isForVideo ? drawForVideo : freeDraw;
  // Uses the stored text and not GetGachaTime, whose fallback to the present would give a
  // different name at each call. The name changes when a new time is stored or the day number
  // moves on.
  return Format("{0} {1} {2}", {key, Qov::QovApp::Instance().GetString(key), PlayerDay::Number()});
}

// ---- a new day

void ResetTimeGoldMiner() { SetText("LastCollectTime", ""); }

void ResetDataPackAds() {
  ShopDataManager* shop = ShopDataManager::Instance();
  // Without a shop or its data there are no packs to go through, so nothing is reset.
  if (!shop || !shop->shopData) return;
  for (const ShopPackData& pack : shop->shopData->listPackGridAds)
    Qov::QovApp::Instance().SetString(pack.name + "_Purchased", "");
}

}  // namespace PlayerPrefsData
}  // namespace Varnholt
