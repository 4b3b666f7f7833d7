// How AuthenticationManager gets from a tap, or from no tap at all, to an account of the backend.
#include "engine/services/sign_in.h"
#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/format/number.h"
#include "engine/net/http_client.h"
#include "engine/services/failure.h"
#include "game/backend/backend_settings.h"
#include "game/backend/http/network_checker.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/track.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/time/time_tracking.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/currency_manager.h"
#include "game/startup/account_link.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

namespace {

GlobalData& Settings() { return CoreData::Instance()->globalData; }

// Without a NetworkChecker the network counts as unavailable.
CoreAnalytic::Parameters Connection() {
  return {{EventParam::internet_reachability, Device::ReachabilityName()},
          {EventParam::is_network_available,
           Qov::NetworkChecker::Exists() && Qov::NetworkChecker::Instance()->IsNetworkAvailable()}};
}

/// How long a step took.
class Mark {
public:
  double Seconds() const { return TimeTracking::SecondsSinceOpen() - start; }

private:
  double start = TimeTracking::SecondsSinceOpen();
};

}  // namespace

// A second copy stops after the base call, and a profile that exists already is kept. The social
// network may still be initializing on return: its callback activates the app later, and a failure
// there is only logged.
void AuthenticationManager::OnWake() {
  Singleton::OnWake();
  if (!IsSingleton()) return;
  if (!Qov::QovApp::Instance().profile) Qov::QovApp::Instance().CreateDefaultProfile();
  SocialNetwork& network = SocialNetwork::Get();
  if (network.IsInitialized()) return network.ActivateApp();
  network.Initialize([&network] {
    if (network.IsInitialized())
      network.ActivateApp();
    else
      Log("Failed to initialize the social network");
  });
}

// ---- which way

Task<> AuthenticationManager::UniteLogin(bool forceLocal, bool newInstall) {
  // With a login required, an old Google Play player is migrated before the stored method is used.
  // Without one, a new install logs in with its local identity, for which the server makes an
  // account with a new profile if it knows none. Any other install registers instead, which can
  // bring its profile along.
  if (Settings().IsRequireLogin()) {
    if (auto oldPlayer = OldGooglePlayPlayer()) co_await MigrateGooglePlay(*oldPlayer);
    co_return co_await UniteLogin(Settings().loginMethod, forceLocal);
  }
  LogRegisterAccount();
  if (newInstall) co_return co_await UniteLogin(LoginMethod::Local, forceLocal);
  co_await UniteRegister(NewNickName(), LoginMethod::Local);
}

Task<> AuthenticationManager::UniteLogin(LoginMethod loginMethod, bool forceLocal) {
  ToggleOverlay(true);
  Mark start;
  Log(Format("UniteLogin: {0}, forceLocal: {1}",
             {EnumToText(TypeOf<LoginMethod>(), int64_t(loginMethod)), forceLocal}));
  // No sign-in or backend login happens for a guest: AfterLogin gets the fixed user id, an empty
  // session id and the tutorial step kept on the device, which counts as completed just when it
  // equals finishedTutorial.
  if (loginMethod == LoginMethod::Guest) {
    int step = PlayerPrefsData::GetFtueStep("Battle");
    co_await AfterLogin(DEFAULT_USER_ID, CoreData::Instance()->GetLocalUserId(), loginMethod, {}, step,
                        step == GlobalData::finishedTutorial);
    co_return;
  }
  // Comes after the guest check, so guests stay guests. With Google and forceLocal, for example,
  // no Google sign-in starts and the backend is told "local".
  if (forceLocal) loginMethod = LoginMethod::Local;
  std::optional<Identity> identity = co_await SignInWith(loginMethod);
  if (!identity) co_return Fail();
  if (loginMethod != LoginMethod::Local)
    Track(EventName::splash_scene_login_provider,
          {{EventParam::login_provider, GetLoginProvider(loginMethod)}, {EventParam::duration, start.Seconds()}});
  co_await OnCloudLoginSuccess(*identity, loginMethod);
}

// Guest and any other method also give "local". CheckIdentity on the server compares these exact
// words, so they can't change on one side alone.
std::string AuthenticationManager::GetLoginProvider(LoginMethod loginMethod) {
  return loginMethod == LoginMethod::Facebook ? "facebook" : loginMethod == LoginMethod::Google ? "google" : "local";
}

// ---- who it is

AuthenticationManager::Identity AuthenticationManager::LocalIdentity() {
  // The token comes from the settings and has to equal the server's localToken; the local user id
  // is what tells players apart.
  return {CoreData::Instance()->GetLocalUserId(), "", Qov::BackendSettings::Get().localToken};
}

// An empty result means that the provider gave no identity; callers answer that with Fail and
// don't go on to the backend.
Task<std::optional<AuthenticationManager::Identity>> AuthenticationManager::SignInWith(LoginMethod loginMethod) {
  if (loginMethod == LoginMethod::Google) co_return co_await CallGoogleLogin();
  if (loginMethod == LoginMethod::Facebook) co_return co_await CallFacebookLogin();
  co_return LocalIdentity();
}

Task<std::optional<AuthenticationManager::Identity>> AuthenticationManager::CallGoogleLogin() {
  cacheMethodLogin = LoginMethod::Google;
  AccountSignIn& google = AccountSignIn::Get();
  google.configuration = {webClientId, true, true, false};
  Mark start;
  std::optional<AccountSignIn::User> user;
  // The silent way is tried only if Google is the stored method, so a player who switches to it
  // gets the interactive sign-in. A failure here isn't final: user stays empty and the next step
  // asks the player.
  if (Settings().loginMethod == LoginMethod::Google) try {
      user = co_await google.SignInSilently();
    } catch (const std::exception& error) {
      Log(error.what());
    }
  if (!user) {
    Log("Silent sign-in failed, prompting user to sign in interactively.");
    // This is the last way in, so an error ends without an identity instead of being passed on to
    // the caller.
    try {
      user = co_await google.SignIn();
    } catch (const std::exception& error) {
      Log(error.what());
      co_return std::nullopt;
    }
  }
  Track(EventName::splash_scene_login_provider,
        {{EventParam::login_provider, "google"}, {EventParam::duration, start.Seconds()}});
  co_return Identity{user->id, user->email, user->idToken};
}

Task<std::optional<AuthenticationManager::Identity>> AuthenticationManager::CallFacebookLogin() {
  cacheMethodLogin = LoginMethod::Facebook;
  SocialNetwork& facebook = SocialNetwork::Get();
  // With another stored method the player is switching, so the login dialog comes even if a token
  // is at hand. Otherwise the ways that needn't ask the player go first: the current token, then a
  // status request, and the dialog only when both bring nothing.
  if (Settings().loginMethod != LoginMethod::Facebook) co_return co_await CallFbLoginNormal();
  if (facebook.IsLoggedIn()) co_return Identity{facebook.CurrentToken()->userId, "", facebook.CurrentToken()->text};
  SocialNetwork::Result status = co_await facebook.RetrieveLoginStatus();
  if (status.token) co_return Identity{status.token->userId, "", status.token->text};
  Log(status.error.empty() ? "Failure: Access Token could not be retrieved" : "Error: " + status.error);
  co_return co_await CallFbLoginNormal();
}

Task<std::optional<AuthenticationManager::Identity>> AuthenticationManager::CallFbLoginNormal() {
  SocialNetwork::Result result = co_await SocialNetwork::Get().LogIn({"public_profile", "email"});
  // A cancelled login, an error and a missing token all count as no identity; only past this check
  // may the token be read.
  if (result.isCancelled || !result.error.empty() || !result.token) {
    Log("LoginResult: " + (result.isCancelled ? std::string("cancelled") : result.error));
    co_return std::nullopt;
  }
  co_return Identity{result.token->userId, "", result.token->text};
}

// ---- at the backend

/// A profile with unsent parts is never replaced: throws when they don't arrive.
Task<> AuthenticationManager::FinishUploads() {
  if (!co_await Qov::QovApp::Instance().FinishUploads()) throw HttpFailure("the last changes have not arrived");
  ToggleOverlay(true);  // their answers took it away
}

Task<> AuthenticationManager::OnCloudLoginSuccess(Identity identity, LoginMethod loginMethod) {
  // Stands if Login comes back empty without throwing; the catch below puts the error's own text
  // in its place.
  std::string failure = "no answer";
  try {
    // Comes before Login, since what follows may replace the profile here. If it throws, no login
    // is sent and the catch leads to Fail.
    co_await FinishUploads();
    Track(EventName::db_account_login_in_progress, {});
    cacheMethodLogin = loginMethod;
    Mark start;
    Qov::UserLoginCommand command;
    command.email = identity.email;
    command.version = Qov::QovApp::Instance().Version();
    command.cloudPlayerId = identity.userId;
    command.cloudTokenId = identity.token;
    command.provider = GetLoginProvider(loginMethod);
    command.localUserId = CoreData::Instance()->GetLocalUserId();
    // The player this identity led to the last time, if any, as KeepPlayerBehind notes it below
    // after an answer.
    command.knownPlayer = CoreData::Instance()->PlayerBehind(loginMethod, identity.userId);
    auto response = co_await Qov::QovApp::Instance().authService.Login(command);
    Track(EventName::splash_scene_login_server,
          {{EventParam::duration, start.Seconds()}, {EventParam::success, response.has_value()}});
    if (loginMethod != LoginMethod::Guest) Settings().CompleteSetName();
    if (response) {
      // The profile kept under the known player moves to the id from the answer before AfterLogin
      // goes on with that id.
      if (response->isMigrate || response->isMoved)
        CoreData::Instance()->MoveProfile(*command.knownPlayer, response->id);
      CoreData::Instance()->KeepPlayerBehind(loginMethod, identity.userId, std::to_string(response->id));
      co_await AfterLogin(response->id, response->localUserId, loginMethod, response->sessionId, response->ftueStep,
                          response->isCompletedFtue);
      // Leaves before the failure report below, which an empty answer and a caught exception both
      // reach, also one thrown by AfterLogin.
      co_return;
    }
    Log("OnCloudLoginSuccess encountered an error: " + failure);
  } catch (const std::exception& error) {
    failure = error.what();
    LogFailure("OnCloudLoginSuccess encountered an error", std::current_exception());
  }
  CoreAnalytic::Parameters parameters = Connection();
  parameters[EventParam::exception] = failure;
  Track(EventName::db_account_login_fail, parameters);
  Fail();
}

Task<bool> AuthenticationManager::UniteRegister(std::string nickName, LoginMethod loginMethod) {
  ToggleOverlay(true);
  std::optional<Identity> identity = co_await SignInWith(loginMethod);
  if (!identity) {
    Fail();
    co_return false;
  }
  co_return co_await RegisterAccount(*identity, nickName, loginMethod);
}

Task<bool> AuthenticationManager::RegisterAccount(Identity identity, std::string nickName, LoginMethod loginMethod) {
  try {
    cacheMethodLogin = loginMethod;
    Mark start;
    Qov::QovApp& app = Qov::QovApp::Instance();
    co_await FinishUploads();
    Qov::UserRegisterCommand command;
    command.version = app.Version();
    command.cloudPlayerId = identity.userId;
    command.cloudTokenId = identity.token;
    command.initialStreak = Settings().localMatchIndex + 1;
    command.provider = GetLoginProvider(loginMethod);
    auto response = co_await app.authService.Register(
        command, CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::LeaguePoint), nickName);
    Track(EventName::register_account,
          {{EventParam::duration, start.Seconds()}, {EventParam::success, response.has_value()}});
    // An answer alone isn't enough: the app must also be logged in, or this ends in Fail. The
    // method is stored only here, so a registration that the backend turns down leaves the stored
    // one as it was.
    if (response && app.isLoggedIn) {
      Settings().loginMethod = loginMethod;
      Settings().CompleteSetName();
      co_return co_await AfterLogin(response->id, response->localUserId, loginMethod, response->sessionId,
                                    response->ftueStep, response->isCompletedFtue);
    }
  } catch (const std::exception&) {
    LogFailure("OnCloudLoginSuccess encountered an error", std::current_exception());
  }
  Fail();
  co_return false;
}

// Gives false only for code 401: nothing is reported then, and what to do next is up to the
// caller. Everything else gives true, even a failure, because that has been reported through
// HandleAuthenticationFail. Code 500 without data, for example, gives true after
// onAuthenticationFailed.
Task<bool> AuthenticationManager::StartNewSession() {
  constexpr int unknown = 401;  // of the tokens
  const auto answer = co_await Qov::QovApp::Instance().authService.StartNewSession();
  if (answer.error && answer.error->code == unknown) co_return false;
  if (const auto& response = answer.data)
    AfterLogin(response->id, response->localUserId, Settings().loginMethod, response->sessionId, response->ftueStep,
               response->isCompletedFtue);
  else
    HandleAuthenticationFail(false);
  co_return true;
}

// ---- how it went

void AuthenticationManager::ToggleOverlay(bool isShown) { LoadingFX::ToggleIfThere(isShown); }

void AuthenticationManager::Fail() {
  ToggleOverlay(false);  // else the player couldn't reach what the screen says now
  onAuthenticationFailed();
}

void AuthenticationManager::HandleAuthenticationFail(bool isRegister) {
  Track(isRegister ? EventName::authenticated_failed_popup_appear : EventName::splash_scene_login_failed, Connection(),
        false);
  Fail();
}

void AuthenticationManager::LogRegisterAccount() {
  CoreAnalytic::SafeLogEvent(false, EventName::first_register_account_start,
                             {{EventParam::loading_time, TimeTracking::SecondsSinceOpen()}});
}

}  // namespace Varnholt
