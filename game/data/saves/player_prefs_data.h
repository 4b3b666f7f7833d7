/// What this device remembers of its player: switches, what was shown when, how often something was used today.
#pragma once
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/core/names.h"

namespace Varnholt::PlayerPrefsData {

bool GetSoundSetting();
void SetSoundSetting(bool isOn);
bool GetMusicSetting();
void SetMusicSetting(bool isOn);
int GetQualitySetting();  // -1 until one was chosen
void SetQualitySetting(int qualityIndex);

// Used up on the day that the date names, which is written as `OnlyDate`.
std::string GetRematchDate();
void SetRematchDate(const std::string& dateString);
int GetRematchCount(bool isAds);
void SetRematchCount(bool isAds, int count);
std::string GetRerollDate();
void SetRerollDate(const std::string& dateString);
int GetRerollCount();
void SetRerollCount(int count);

bool IsInDebug();
bool GetAdsDebug();
void SetAdsDebug(bool state);
bool GetConsoleState();
void SetConsoleState(bool state);

/// Of the last refresh of the shop, written as `OnlyDate`.
std::string GetShopCacheDate();
void SetShopCacheDate(const std::string& dateString);

/// The hero's card still shows that it is new.
bool CheckNewHeroUnlocked(int heroId);
void SetNewHeroUnlocked(int heroId, bool isNew);

// Offers: the day of the year on which one was last shown, and how often on that day.
int GetTimeShowStater();
void SetTimeShowStater(int value);
int GetCountShowStater();
void SetCountShowStater(int count);
bool GetIsShowStater();
void SetIsShowStater(bool isShow);
int GetTimeShowLimitPack();
void SetTimeShowLimitPack(int value);
int GetTimeShowEventPack(const std::string& eventPack);
void SetTimeShowEventPack(const std::string& eventPack, int value);
int GetCountShowEventPack(const std::string& eventPack);
void SetCountShowEventPack(const std::string& eventPack, int count);
bool GetIsShowEventPack(const std::string& eventPack);
void SetIsShowEventPack(const std::string& eventPack, bool isShow);
/// A battle was lost since the last offer that comes after one.
bool GetIsLoseBattle();
void SetIsLoseBattle(bool isLost);

bool GetShowRatingPopup();
void SetShowRatingPopup(bool state);
bool GetShowRatingPopup(int chapter);
void SetShowRatingPopup(int chapter, bool state);
bool GetClickYesRatingPopup();
void SetClickYesRatingPopup(bool state);

bool IsFirstTimePlayingChapter();
void SetFirstTimePlayingChapter(bool isFirst);
bool GetHasLostLastChapter();
void SetHasLostLastChapter(bool hasLost);
/// The hand on the camp map is still to be shown.
bool GetShowHandCampMap();
void SetDoneShowHandCampMap();
/// How far the tutorial of that feature came; 0 is not begun. The profile keeps all but the battle's as well.
int GetFtueStep(const std::string& feature);
void SetFtueStep(const std::string& feature, int step);
/// For whoever has just given something for that step: both are in one save, and this device follows it.
Task<> SetFtueStepOfGift(std::string feature, int step);
/// After a sign-in they are the profile's; what the same player has reached here counts, too. Doesn't flush.
void TakeFtueSteps(bool isSamePlayer);

// Counts that begin anew every day.
int GetDailyCountEvent(const std::string& prefix, int defaultValue);
int IncreaseDailyCountEvent(const std::string& prefix);

// Kept in the profile, so they need a signed-in player. Now, while there is none.
DateTime GetFreeNormalGradeGachaDateTime();
void SetFreeNormalGradeGachaDateTime(const DateTime& time);
DateTime GetAdsNormalGradeGachaDateTime();
void SetAdsNormalGradeGachaDateTime(const DateTime& time);
/// Of a free draw that is taken today, or one for a video: the same on each phone that knows when it may come.
std::string NameOfNextDraw(bool isForVideo);

// For developers who want a new day.
void ResetTimeGoldMiner();
void ResetDataPackAds();

}  // namespace Varnholt::PlayerPrefsData
