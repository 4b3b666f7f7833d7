// Days, scenes, and what the device remembers.
#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/graphics/quality.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/world_time_api.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/devtools/panel/log_window.h"
#include "game/economy/popup_stamina.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/quests/quest_controller.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

// ---- the next day

constexpr int never = -1, refillsOfADay = 3;

// Puts the event pack and the starter offer back to a count of 0, no time and not shown. The limit
// pack has just its time reset.
static void ForgetOffers() {
  const std::string& eventPack = ShopDataManager::Instance()->currentEventPack;
  PlayerPrefsData::SetCountShowEventPack(eventPack, 0);
  PlayerPrefsData::SetTimeShowEventPack(eventPack, never);
  PlayerPrefsData::SetIsShowEventPack(eventPack, false);
  PlayerPrefsData::SetCountShowStater(0);
  PlayerPrefsData::SetTimeShowStater(never);
  PlayerPrefsData::SetIsShowStater(false);
  PlayerPrefsData::SetTimeShowLimitPack(never);
}

static void ForgetWhatWasUsed() {
  using namespace StringFormat;
  // Stores a default date in place of a real day, so the cache no longer carries today's date.
  PlayerPrefsData::SetShopCacheDate(DateTimeToString(DateTime(), DateTimeFormat::OnlyDate));
  PlayerPrefsData::ResetTimeGoldMiner();
  PlayerPrefsData::SetRerollDate("");
  PlayerPrefsData::ResetDataPackAds();
  QovApp::Instance().profile->gains.clear();
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Assets, true);

  PopupStaminaData refills = QovApp::Instance().GetSerialize<PopupStaminaData>(PopupStamina::StaminaKey);
  // Here -1 means that no day is stored. Counting down from it would give -2, which would pass for
  // a day, so the data stays as it is and is not saved.
  if (refills.dayResetStaminaChange == never) return;
  --refills.dayResetStaminaChange;
  QovApp::Instance().SetSerialize(PopupStamina::StaminaKey, refills, true);
}

// Leaves the clock alone and moves the stored days back by one instead: a reward claimed on day
// 200 now reads as claimed on day 199. Calling it again moves them back by another day.
static void BeginDay(PlayerDailyReward& daily) {
  const DateTime yesterday = WorldTimeAPI::GetCurrentUtcDateTime() - TimeSpan::FromDays(1);
  daily.latestReceiveAfkCollect = daily.latestUseAdsToAfkCollect = yesterday;
  // Both kinds of refill by ads get their three uses back.
  daily.currentAfkCollectByAdsSlot = daily.currentAfkCollectByStaminaAdsSlot = refillsOfADay;
  --daily.dateReceiveResourceRushTicket;
  --daily.dateClaimDailyReward;
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, true);
  --daily.dayInit;
  QuestController::SaveTodayQuest(true);
}

// Plays the change of day without waiting for it. What was used or shown is forgotten and the
// daily dates move back, but the carnival moves forward, because it counts the days that have
// passed. The event is posted last, so that whoever listens reads the changed data.
void CheatManager::NewDay() {
  ForgetOffers();
  ForgetWhatWasUsed();
  BeginDay(QovApp::Instance().profile->dailyRewardProfile);
  ++QuestCarnivalController::Quest7DayCarnival()->countingDay;
  QuestCarnivalController::SaveCarnivalQuest(true);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Carnival, true);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  Close();
}

// ---- what the device remembers

void CheatManager::ClearTut() {
  // The same final step serves for the battle tutorial and for each feature named below. A feature
  // missing from the list keeps the step it had.
  constexpr int done = GlobalData::finishedTutorial;
  TutInHomeManager::SetFtueStepBattle(done, true);
  for (const char* feature :
       {"HeroManagement", "Relic", "BattlePass", "Shop", "NewTeamSlot", "GameMode", "TowerDefender"})
    PlayerPrefsData::SetFtueStep(feature, done);
  Close();
}

/// With them goes the account of this device: whoever signs in next is somebody new.
Task<> CheatManager::ClearPlayerPrefs() {
  Close();
  // Logging out takes a while, and a second tap in that time would start another wipe. The
  // exchange sets the flag and tells whether it was set already.
  if (std::exchange(isForgetting, true)) co_return;
  // The order matters: the logout finishes before anything is deleted, and the new id is made
  // after the wipe and before the profile that is to belong to it.
  co_await AuthenticationManager::Instance()->LogoutSameAccount();
  QovApp::Instance().DropSaves();
  Preferences::DeleteAll();
  CoreData::Instance()->CreateUserId();
  QovApp::Instance().CreateDefaultProfile();  // the one from before belongs to an id that is gone
}

// ---- log

void CheatManager::ShowLog() {
  // Flips the window alone and leaves the stored wish untouched, unlike CheckShowLog.
  if (LogWindow::instance) LogWindow::instance->SetEnabled(!LogWindow::instance->IsEnabled());
}

void CheatManager::CheckShowLog() {
  // Goes by the stored wish and not by what is on screen. If the log is wanted but ShowLog has
  // hidden it, this call clears the wish and the window stays hidden; the next call shows it. The
  // wish is stored even when there is no window.
  const bool isShown = !LogWindow::IsWanted();
  LogWindow::SetWanted(isShown);
  if (LogWindow::instance) LogWindow::instance->SetEnabled(isShown);
  Close();
}

// ---- frame rate

void CheatManager::ShowFrameRate() { Log("Current frame rate: " + std::to_string(CurrentQuality().framesPerSecond)); }

void CheatManager::Set60FrameRate() {
  // Starts from a copy of the current settings, so that all but the frame rate stay as they are.
  Quality quality = CurrentQuality();
  quality.framesPerSecond = 60;
  SetQuality(quality);
}

// ---- scenes

void CheatManager::LoadNewScene(const std::string& sceneName) {
  // The name is captured by copy, because the callback may run after the caller's string is gone.
  BattleUIManager::LeaveBattle([=] { AddressableSceneManager::LoadNewScene(sceneName); });
}

// Leaves the battle in the same way as LoadNewScene, but then calls the engine's LoadScene without
// going through AddressableSceneManager.
void CheatManager::LoadSceneDirectly(const std::string& sceneName) {
  BattleUIManager::LeaveBattle([=] { LoadScene(sceneName); });
}

}  // namespace Varnholt
