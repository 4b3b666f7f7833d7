/*
 * Leads from a verified account to a player in the game, and out again. AfterLogin fetches the
 * profile, settles the tutorial step and lets LoadPlayerProfile hand the profile to the managers;
 * then a screen, or AfterLogin itself where none listens, calls OnLoadProfileComplete. LoadQuests
 * runs beside that, since it has to wait for the time. On the way out OnUserSignOut stops what
 * still works for the player, and LogoutResetAccount wipes the device as well. Much of this waits,
 * and somebody else may play afterwards, so session ids or profiles are compared after such a
 * wait.
 */
#include "game/startup/authentication_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/net/http_client.h"
#include "engine/services/analytics.h"
#include "engine/services/failure.h"
#include "game/backend/backend_settings.h"
#include "game/backend/live/net_client.h"
#include "game/backend/live/rpc_events.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/track.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/files/cache_helper.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/data/const_string.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/economy/shop/payment_sheet.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/home/offers/character_pack_controller.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/data_league_manager.h"
#include "game/pvp/match_making_panel.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/startup/cloud_manager.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr float longestGoodbye = 2;  // seconds in which the backend may still hear of the last changes
constexpr int timeToFail = 100;      // milliseconds in which a screen may tell what failed, before it hears why

/// What a player without an account sees of shop and league.
void LoadBuiltInOffers() {
  ShopDataManager::Instance()->LoadData(
      FromJson<GetShopDataResponse>(ServiceContainer::instance->embedShopConfigs->text));
  PlayerLeagueResponse standing;
  // Only the player's own points are filled in; the season keeps its defaults.
  standing.currentPlayer.emplace().star = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::LeaguePoint);
  DataLeagueManager::Instance()->LoadData(LeagueSeasonViewModel(), std::move(standing));
}

/// The backend's step becomes the further one of both, here and there. Whoever has won a chapter is past it.
void AgreeOnTutorial(const VnUserProfile& profile, int& ftueStep, bool& isCompletedFtue) {
  QovApp& app = QovApp::Instance();
  const GlobalData& settings = CoreData::Instance()->globalData;
  const bool hasWon = profile.rpgLevel > 0;
  // The step on this device counts only if it was saved for this same id. With 3 from the backend
  // and 5 saved here, known is 5; if the 5 was saved for another id, it is 3.
  const int known = std::max(app.extendPlayerProfile.ftueStep, settings.userId == app.id ? settings.ftueStep : 0);
  const int step = hasWon ? GlobalData::finishedTutorial : known;
  const bool isCompleted = hasWon || app.extendPlayerProfile.isCompletedFtue;
  // As numbers, false is 0 and true is 1, so this leaves when neither value would move forward,
  // and nothing is sent. With step 3 against 5 but a completion that is new, it goes on: the 5
  // stays and the completion is added.
  if (step <= ftueStep && isCompleted <= isCompletedFtue) return;
  ftueStep = std::max(ftueStep, step);
  isCompletedFtue |= isCompleted;
  app.profileService.UpdateFtueStep({{}, ftueStep, isCompletedFtue});
}

}  // namespace

// ---- in

Task<bool> AuthenticationManager::AfterLogin(int64_t userId, std::string localUserId, LoginMethod loginMethod,
                                             Guid sessionId, int ftueStep, bool isCompletedFtue) {
  QovApp& app = QovApp::Instance();
  // A guest skips the login check, the remote values, the request for the profile and the
  // agreement on the tutorial.
  const bool isGuest = userId == DEFAULT_USER_ID;
  try {
    app.sessionId = sessionId;
    CacheHelper::Clear();
    CoreData::Instance()->globalData.isAutoLogin = true;
    // Comes before the check below, so listeners may hear of an id whose sign-in then fails. For a
    // guest the text is "-1".
    onUserLoginVerifySuccess(std::to_string(userId));
    if (!isGuest && !app.isLoggedIn) {
      Log("Login Failed");
      HandleAuthenticationFail(false);
      co_return false;
    }
    // Before the profile: what has grown since last time depends on the remote values. Whoever changes over to another
    // account at home comes to the sign-in screen next.
    const bool isAtHome = onAuthenticationStatusChanged.IsEmpty();
    // A false answer ends the sign-in quietly: from here neither the failure event nor the way
    // back to the sign-in screen follows.
    if (!isGuest && !isAtHome && CloudManager::instance && !co_await CloudManager::instance->CheckAgain())
      co_return false;
    onAuthenticationStatusChanged(Localized("LOADING_PROFILE"), 0.4f);
    const DateTime startTime = WorldTimeAPI::GetCurrentDateTime();
    const std::shared_ptr<VnUserProfile> profile =
        isGuest ? app.profile : co_await app.profileService.GetProfileV2(userId);
    // Thrown so that a missing profile ends in the same handler as a failed request.
    if (!profile) throw HttpFailure("there is no profile");
    ToggleOverlay(false);  // no request has, where a guest signs in
    LogLoadLocalProfile(userId, startTime);
    // Changes both values in place, so the migration, the choice of the scene and the analytics
    // below work with the agreed step. It also reads the saved step before MigrateRemoteData is
    // given the new one.
    if (!isGuest) AgreeOnTutorial(*profile, ftueStep, isCompletedFtue);
    onAuthenticationStatusChanged(Localized("LOADING_PROFILE"), 0.6f);
    LoadPlayerProfile(userId, profile);
    CoreData::Instance()->MigrateRemoteData(loginMethod, std::to_string(userId), localUserId, ftueStep);
    // Only who has neither finished nor begun goes to the tutorial's scene: step 0 does, step 1
    // doesn't.
    const bool loadFtueScene = !isCompletedFtue && ftueStep == 0;
    onAuthenticationStatusChanged(Localized("LOADING_PROFILE"), 0.8f);
    LogAnalyticLoginDone(userId, ftueStep, isCompletedFtue);
    Log("the player is signed in");
    // A listener gets the completion as an action to run when it is ready; without one nobody
    // would run it, so it is called at once. The action holds a copy of loadFtueScene, because
    // this coroutine may have ended by then. True therefore means that the profile has loaded, not
    // that the completion has run.
    if (onAuthenticationFinishStatusChanged.IsEmpty())
      OnLoadProfileComplete(loadFtueScene);
    else
      onAuthenticationFinishStatusChanged(Localized("LOADING_PROFILE"), 1,
                                          [=, this] { OnLoadProfileComplete(loadFtueScene); });
    co_return true;
  } catch (...) {
    HandleAuthenticationFail(isGuest);
    if (onAuthenticationFailed.IsEmpty()) BackToSignIn();  // to try again there
    LogFailure("Exception", std::current_exception());
    // A lost connection is logged above, but doesn't count as a crash.
    if (!IsNetworkError(std::current_exception())) CrashReports::Get().Record(std::current_exception());
  }
  co_return false;
}

void AuthenticationManager::LoadPlayerProfile(int64_t playerId, const std::shared_ptr<VnUserProfile>& profile) {
  const bool isGuest = playerId == DEFAULT_USER_ID;
  auto map = std::make_shared<MapDataManagementService>();
  auto heroes = std::make_shared<HeroCollectionDataManagementService>();
  ServiceContainer::instance->mapService = map;
  map->Setup(profile);
  // The second argument points to the team but shares ownership of the whole profile, so the team
  // can't vanish while the service holds it.
  heroes->Setup(profile->heroes, {profile, &profile->team});
  CurrencyManager::Instance()->Setup(*profile);
  GearManager::Instance()->Setup(*profile);
  TrainingHeroManager::Instance()->Setup();
  // Reads the league points from CurrencyManager, so it has to follow that manager's Setup.
  if (isGuest) LoadBuiltInOffers();

  ServiceContainer::instance->heroCollectionDataManagementService = heroes;
  auto collection = std::make_shared<UnlockedHeroCollectionData>();
  // The collection gets its service before it loads, and goes to the manager only when it is
  // filled.
  collection->managementService = heroes;
  collection->LoadLocal();
  HeroCollectionManager::Instance()->SetHeroCollectionData(collection);

  const Qov::BackendSettings& backend = Qov::BackendSettings::Get();
  // A guest has no id that the backend knows, and so opens no connection.
  if (!isGuest) Qov::NetClient::InstanceSafe()->Connect(backend.socketHost, backend.socketPort, playerId);
  profile->RaiseAdventureMedal();
  StaminaManager::Instance()->SetupStamina();
  DailyRewardManager::Instance()->OnLoadProfileSuccess();
  AfkCollectController::instance->Initialize(*profile);
  RelicDatabase::Instance()->Initialize(*profile);
  PVEDataManager::Instance()->LoadOldData();
  // Not awaited: the sign-in goes on while the day is still unknown, so nothing below may count on
  // the quests being set up.
  LoadQuests();
  QovApp::Instance().SyncChangedData();
}

/// What counts by days begins once it is known which day it is.
Task<> AuthenticationManager::LoadQuests() {
  // Held during the wait, which also keeps its address from being reused: a new profile can't pass
  // for this one in the comparison.
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  co_await WorldTimeAPI::Loaded();
  if (!IsAlive() || QovApp::Instance().profile != profile) co_return;  // somebody else plays by now
  // Read once, so that the three controllers and the profile agree on the day even if midnight
  // passes in between.
  const int today = PlayerDay::Today();
  QuestCarnivalController::Instance()->SetupQuestProfile(today);
  QuestController::Instance()->SetupQuestProfile(today);
  CharacterPackController::Instance()->SetupCharacterPack(today);
  profile->dayOpenApp = today;
  PlayerDay::Keep();
  // The day was written straight into the profile, so the change has to be marked before the sync.
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Profile, true);
  QovApp::Instance().SyncChangedData();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void AuthenticationManager::OnLoadProfileComplete(bool loadFtue) {
  Track(EventName::splash_scene_done, {{EventParam::load_to_ftue, loadFtue}});
  onAuthenticationStatusSuccess();
  QovApp::Instance().OnCompleteLogin();
}

void AuthenticationManager::LogLoadLocalProfile(int64_t userId, const DateTime& startTime) {
  // A guest's profile was in memory already, so there is no duration to report.
  if (userId == DEFAULT_USER_ID) return Track(EventName::splash_scene_load_local_profile);
  Track(EventName::splash_scene_load_profile,
        {{EventParam::duration, (WorldTimeAPI::GetCurrentDateTime() - startTime).TotalSeconds()}});
}

void AuthenticationManager::LogAnalyticLoginDone(int64_t userId, int ftueStep, bool isCompletedFtue) {
  CoreAnalytic::Parameters parameters{{EventParam::ftue_step, ftueStep},
                                      {EventParam::is_ftue_completed, isCompletedFtue}};
  const bool isGuest = userId == DEFAULT_USER_ID;
  // A player with an account yields two events, a guest one. This first one goes out before the
  // building and retry values are added, and so carries the tutorial values alone.
  if (!isGuest) Track(EventName::db_account_login_done, parameters);
  parameters[EventParam::is_building_initialized] = QovApp::Instance().isUserInitialized;
  parameters[EventParam::retry_time] = retryTime;
  Track(isGuest ? EventName::splash_scene_local_login_done : EventName::splash_scene_login_done, parameters);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty("game_id", int(userId));
}

// ---- out

static void CloseMessages() {
  if (const auto& box = NotificationController::instance) box->CloseAll();
}

// Both logouts below come through here once they are done with their uploads. The scene is left to
// them: they call BackToSignIn afterwards.
void AuthenticationManager::OnUserSignOut() {
  // A battle runs on until the next scene is here, and must not be settled with whoever plays by then.
  if (BattleController::instance) BattleController::instance->Quit();
  if (BattleUIManager::instance) BattleUIManager::instance->LeaveOutResult();
  for (MatchMakingPanel* search : FindAll<MatchMakingPanel>()) search->node->SetActive(false);
  for (PaymentSheet* question : FindAll<PaymentSheet>()) question->OnUserSignOut();
  CloseMessages();
  TransitionFX::Instance()->CallOff();
  StaminaManager::Instance()->OnUserSignOut();
  AfkCollectController::instance->OnUserSignOut();
  if (RewardManager::Exists()) RewardManager::Instance()->OnUserSignOut();
  GameEventManager::Instance()->ForgetWhatWasAskedFor();
  CacheGameConfigs::Get().listBattleResource.clear();  // on its way to the counters of the player who leaves
  CacheHelper::Clear();
  if (auto& logs = Qov::ServerLogIngression::instance) logs->ForwardLog();  // not in the next player's name
  // Follows the managers and the log, which still need the app to have its player.
  QovApp::Instance().LogOut();
  if (Qov::NetClient::instance) Qov::NetClient::instance->DisconnectFromClient();
}

Task<bool> AuthenticationManager::LogoutResetAccount() {
  // Read now, because the wipe below would take these settings along.
  const bool isMusicOn = PlayerPrefsData::GetMusicSetting(), isSoundOn = PlayerPrefsData::GetSoundSetting();
  const int quality = PlayerPrefsData::GetQualitySetting();
  const std::string language =
      Preferences::GetText(ConstString::PLAYERPREFS_LANGUAGE, LocalizationManager::defaultLanguage);
  QovApp& app = QovApp::Instance();
  ToggleOverlay(true);
  const bool isAllSent = co_await app.FinishUploads();
  ToggleOverlay(false);
  // Up to here nothing has been deleted. What the backend lacks may exist only in the files erased
  // below, so the player stays signed in.
  if (!isAllSent) co_return false;
  ShopDataManager::Instance()->OnUserForgotten();
  OnUserSignOut();
  // Has to come before the files are deleted: a save still due would write one of them anew.
  app.DropSaves();
  Preferences::DeleteAll();
  // Takes whatever the folder lists, not just profiles. A file that should outlive this logout has
  // to be read before and written back after, as the settings are.
  for (const Files::Entry& entry : Files::List(Files::Persistent()))
    Files::Delete(Files::Persistent() + "/" + entry.name);
  // The old values are still in memory though their files are gone; the next save would bring them
  // back.
  CoreData::Instance()->ResetData();
  app.CreateDefaultProfile();  // the one from before belongs to an id that is gone
  // Only after the preferences and CoreData have been reset, so that neither step wipes the
  // settings again.
  PlayerPrefsData::SetQualitySetting(quality);
  PlayerPrefsData::SetMusicSetting(isMusicOn);
  PlayerPrefsData::SetSoundSetting(isSoundOn);
  Preferences::SetText(ConstString::PLAYERPREFS_LANGUAGE, language);
  CoreAnalytic::SafeLogEvent(false, EventName::logout_done);
  BackToSignIn();
  co_return true;
}

void AuthenticationManager::OnAnotherDevice() {
  // Done at once, since the question to the player may have to wait for a battle to end.
  QovApp::Instance().profileService.DistrustLocalCopy();
  AskToSignInAgain("NOTIF_OTHER_DEVICE");
}

/// Or on the way there, or back. Its result is kept, and that of a raid waits for the backend.
static bool IsInBattle() {
  const auto& battle = BattleUIManager::instance;
  // On the way between scenes there may be no BattleUIManager, so a transition that is showing
  // counts as well. A battle whose result has been shown doesn't.
  return (battle && !battle->HasShownResult()) || (TransitionFX::Exists() && TransitionFX::Instance()->isShowing);
}

Task<> AuthenticationManager::OnSessionEnd() {
  // Noted before the wait: if the player has signed out or in again within those 100 milliseconds,
  // the id differs and no question comes up.
  const Guid session = QovApp::Instance().sessionId;
  co_await Delay(timeToFail);
  if (IsAlive() && QovApp::Instance().sessionId == session) AskToSignInAgain("NOTIF_SIGN_IN_AGAIN");
}

Task<> AuthenticationManager::AskToSignInAgain(const char* why) {
  const Guid session = QovApp::Instance().sessionId;
  co_await While(IsInBattle);  // else it would be lost, with what it has cost
  const auto& box = NotificationController::instance;
  // During the wait this manager may have gone, or the player signed out, or another session
  // begun. An empty id means that nobody was signed in to begin with.
  const bool isTheirs = IsAlive() && !session.IsEmpty() && QovApp::Instance().sessionId == session;
  // The exchange stores this session and returns the one stored before. The first call finds
  // another one and asks; a second call for the same session finds it there and leaves. The checks
  // before it come first on purpose: without a box the session isn't stored, so a later call can
  // still ask.
  if (!isTheirs || !box || std::exchange(sessionLost, session) == session) co_return;
  box->Initialize()
      .SetInformationTitle()
      .SetText(Localized(why))
      .WithYesButton(Localized("OK"), {this, [this] { LogoutSameAccount(); }})
      .Show();
}

Task<> AuthenticationManager::LogoutSameAccount() {
  // From here on AskToSignInAgain takes this session as known, and doesn't ask about it while the
  // uploads run.
  sessionLost = QovApp::Instance().sessionId;
  CloseMessages();
  // Each answer takes the overlay away, and a battle begun meanwhile would leave its curtain over the sign-in. The
  // result of a raid would ask to look at the network.
  const Task<bool> uploads = QovApp::Instance().FinishUploads(longestGoodbye);
  for (; !uploads.IsDone(); co_await EndOfFrame()) ToggleOverlay(true), CloseMessages();
  // Whether all was sent isn't looked at, unlike in LogoutResetAccount: no saves are deleted here,
  // so the sign-out goes ahead after two seconds at the latest.
  ToggleOverlay(false);
  OnUserSignOut();
  CoreAnalytic::SafeLogEvent(false, EventName::logout_done_another_device);
  BackToSignIn();
}

void AuthenticationManager::BackToSignIn() {
  GameHelper::SetTimeScale(1);  // the bar there would stand still with the game
  GameHelper::ResetTimeScale();
  AddressableSceneManager::LoadNewScene(SceneName::Init_After_Services);
}

// ---- meanwhile

void AuthenticationManager::ReloadProfile(const Qov::RpcLoadResourceEvent& event) {
  QovApp& app = QovApp::Instance();
  // Has to come first: the managers below read the merged profile.
  app.MergeReloadData(event);
  CurrencyManager::Instance()->ReloadProfile(*app.profile);
  GearManager::Instance()->ReloadProfile(*app.profile);
  HeroCollectionManager::Instance()->ReloadProfile(*app.profile);
  // Raised once currencies, gear and heroes are all up to date, so that a listener who reads
  // several of them doesn't mix old and new.
  GameEventManager::Raise(&GameEventManager::onHeroListUpdate);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

}  // namespace Varnholt
