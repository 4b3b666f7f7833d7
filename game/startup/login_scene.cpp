#include "game/startup/login_scene.h"

#include "engine/base/developer_run.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/ui/controls/input_field.h"
#include "game/backend/backend_settings.h"
#include "game/backend/http/engine_http_client.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_mode.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/track.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/loading_bar.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/time_tracking.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/loading_scene.h"
#include "game/startup/select_fist_hero_manager.h"

namespace Varnholt {

constexpr const char* hasCheckOldUserKey = "PREFS_HAS_CHECK_OLD_USER";
constexpr size_t roomForSaves = 1 << 16;  // bytes

static bool HasRoom(const std::string& folder) {
  const std::string file = folder + "/room";
  const bool isWritten = Files::Write(file, std::string(roomForSaves, ' '));
  Files::Delete(file);
  return isWritten;
}

static AuthenticationManager& Manager() { return *AuthenticationManager::Instance(); }
static bool HasProvider(LoginMethod method) { return method == LoginMethod::Google || method == LoginMethod::Facebook; }

void LoginScene::OnStart() {
  ShowChoice(false);  // until the game is loaded, and anybody can sign in
  container->SetActive(IsDeveloperRun());
  editorCloudPlayerIdInput->SetText(
      Preferences::GetText(CoreData::lastSignedInKey, CoreData::Instance()->GetLocalUserId()));
  LoadingScene::Instance()->Load();
  // Where the answer takes long, the start doesn't wait for it.
  Files::InBackground([canSave = canSave, folder = Files::Persistent()] { *canSave = HasRoom(folder); });
}

void LoginScene::OnEnable() {
  AuthenticationManager::onAuthenticationFailed.Add(this, &LoginScene::OnAuthenticationFailed);
  AuthenticationManager::onAuthenticationStatusChanged.Add(this, &LoginScene::UpdateStatus);
  AuthenticationManager::onAuthenticationFinishStatusChanged.Add(this, &LoginScene::UpdateStatusToEnd);
  AuthenticationManager::onAuthenticationStatusSuccess.Add(this, &LoginScene::OnAuthenticationStatusSuccess);
  Qov::EngineHttpClient::toldToWait.Add(this, &LoginScene::TellToWait);
}

void LoginScene::OnDisable() {
  AuthenticationManager::onAuthenticationFailed.RemoveAll(this);
  AuthenticationManager::onAuthenticationStatusChanged.RemoveAll(this);
  AuthenticationManager::onAuthenticationFinishStatusChanged.RemoveAll(this);
  AuthenticationManager::onAuthenticationStatusSuccess.RemoveAll(this);
  Qov::EngineHttpClient::toldToWait.RemoveAll(this);
}

// ---- which way in

Task<> LoginScene::OnLoadingComplete() {
  loadingBar->SetPercent(Localized("LOADING_SIGN_IN"), 0);
  if (!*canSave) co_await TellOfNoRoom();
  if (!IsAlive()) co_return;
  isComplete = true;
  for (const auto& step : std::exchange(untilComplete, {})) step();
}

/// Until it is read.
Task<> LoginScene::TellOfNoRoom() {
  const auto& box = NotificationController::instance;
  box->Initialize()
      .SetInformationTitle()
      .SetText(Localized("NOTIF_NO_ROOM"))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
  co_await While([&] { return box && box->IsShowing(); });
}

void LoginScene::OnceComplete(std::function<void()> step) {
  if (isComplete)
    step();
  else
    untilComplete.push_back(std::move(step));
}

void LoginScene::HandleLogin() {
  GlobalData& settings = CoreData::Instance()->globalData;
  bool isNewInstall = !Preferences::Has(hasCheckOldUserKey);
  if (isNewInstall) {
    Preferences::SetInt(hasCheckOldUserKey, 1);
    Preferences::Flush();
    if (PlayerPrefsData::GetFtueStep("Battle") > 0) settings.CompleteSetName();
  }
  Log(std::string("isRequireLogin: ") + (settings.IsRequireLogin() ? "True" : "False"));
  if (!settings.IsRequireLogin()) {
    Manager().UniteLogin(false, isNewInstall);
  } else if (!settings.isAutoLogin || IsDeveloperRun()) {
    OnceComplete([this] { ShowChoice(true); });
  } else if (HasProvider(settings.loginMethod)) {
    ReloadLogin();  // another device may have unlinked the account: by its name the player would be a new one
  } else {
    Manager().UniteLogin(false, false);
  }
}

Task<> LoginScene::ReloadLogin() {
  ShowChoice(false);
  const bool hasToken = !Qov::QovApp::Instance().httpClient.RefreshToken().empty();
  if (hasToken && co_await Manager().StartNewSession()) co_return;
  OnceComplete([] { Manager().UniteLogin(false, false); });  // may ask the player
}

void LoginScene::ShowChoice(bool isShown) {
  editorLoginUI->SetActive(isShown);
  loadingBar->node->SetActive(!isShown);
}

AuthenticationManager& LoginScene::Chosen() {
  ShowChoice(false);
  return Manager();
}

void LoginScene::OnClickLoginGoogle() { Chosen().UniteLogin(LoginMethod::Google, false); }
void LoginScene::OnClickLoginFacebook() { Chosen().UniteLogin(LoginMethod::Facebook, false); }
void LoginScene::OnClickUniteLogin() { Chosen().UniteLogin(false, false); }
void LoginScene::OnClickLoginAsEditor() { Chosen().UniteLogin(true, false); }

// ---- how it goes

void LoginScene::UpdateStatus(const std::string& statusMsg, float percent) {
  OnceComplete([=, this] { loadingBar->RunToPercent(statusMsg, percent); });
}

void LoginScene::UpdateStatusToEnd(const std::string& statusMsg, float percent, std::function<void()> onComplete) {
  OnceComplete([=, this] { loadingBar->RunToPercent(statusMsg, percent, onComplete); });
}

void LoginScene::TellToWait() {
  OnceComplete([this] { loadingBar->SetStatus(Localized("LOADING_TURN")); });
}

void LoginScene::OnAuthenticationStatusSuccess() {
  Manager().retryTime = 0;
  if (CoreData::Instance()->globalData.IsPassFTUE())
    return SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, true);
  if (ServiceContainer::instance->heroCollectionDataManagementService->GetTeamData().front()) return StartFirstBattle();
  SelectFistHeroManager::Instance()->Show([this] { StartFirstBattle(); });
}

void LoginScene::StartFirstBattle() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  if (!PVEDataManager::CurrentData().hasFallen) {  // else it goes on where the squad lies
    app.profile->UpdateCurrentRpg(0);
    PVEDataManager::Instance()->ResetData();
    PVEDataManager::Instance()->ResetDataStats();
  }
  app.SyncChangedData();
  Track(EventName::splash_scene_load_ftue_done, {{EventParam::duration, TimeTracking::SecondsSinceOpen()}});
  Log("the furthest stage is " + app.profile->TouchedRpgIndex().ToString());
  TutInHomeManager::SetFtueStepBattle(0);
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
  loadingBar->SetPercent(Localized("LOADING_BATTLE"), 0);
  loadingBar->RunToPercent(0.99f, 1);
}

void LoginScene::OnAuthenticationFailed() {
  OnceComplete([this] { OfferAnotherTry(); });
}

static const char* ReasonOfFailure() {
  if (const char* trouble = Qov::BackendSettings::trouble) return trouble;
  return HasRoom(Files::Persistent()) ? "NOTIF_SIGN_IN_FAILED"
                                      : "NOTIF_NO_ROOM";  // a first start may have filled the disk
}

void LoginScene::OfferAnotherTry() {
  CoreAnalytic::SafeLogEvent(false, EventName::popup_try_again_home_loading);
  auto retry = [this] {
    ++Manager().retryTime;
    HandleLogin();
  };
  NotificationController::instance->Initialize()
      .SetInformationTitle()
      .SetText(Localized(ReasonOfFailure()))
      .WithYesButton(Localized("OK"), {this, retry})
      .Show();
}

}  // namespace Varnholt
