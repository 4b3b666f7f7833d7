/*
 * Takes a player through sign-in and then loads the home scene, from two entrances: a component
 * with a loading node, and a static routine. Both go through SignIn, whose flag lets one attempt
 * run at a time. After a failure the component asks the player to retry, while the static routine
 * keeps waiting until some attempt has succeeded.
 */
#include "game/home/first_battle/login_after_ftue.h"

#include "engine/reflection/static.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/time_tracking.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

static Static<bool> isSigningIn;

static bool IsSignedIn() { return Qov::QovApp::Instance().isLoggedIn; }

/// Nothing while another one is under way.
static Task<> SignIn() {
  // The order matters: when the player is signed in already, || stops before the exchange, so the
  // flag isn't left set with nobody to clear it.
  if (IsSignedIn() || std::exchange(*isSigningIn, true)) co_return;
  AuthenticationManager* manager = AuthenticationManager::Instance();
  const auto stayHere = [] {};  // else a failure leads back to the first screen
  manager->onAuthenticationFailed.Add(manager, stayHere);
  co_await manager->UniteLogin(false, false);
  manager->onAuthenticationFailed.RemoveAll(manager);
  *isSigningIn = false;
}

static void GoHome() {
  GameEventManager::Instance()->isNeedFadeOut = true;
  SceneLoaderHelper::LoadSceneAddictive("UI_Home", true);
}

void LoginAfterFTUE::OnStart() {
  timeTrack = TimeTracking::SecondsSinceOpen();
  CoreAnalytic::SafeLogEvent(false, EventName::login_after_ftue, {{EventParam::duration, timeTrack}});
  Login();
}

Task<> LoginAfterFTUE::Login() {
  if (*isSigningIn) co_return;
  loading->SetActive(true);
  co_await SignIn();
  // The component may be gone after the wait, so its members are touched only past this check.
  if (!IsAlive()) co_return;
  loading->SetActive(false);
  IsSignedIn() ? GoHome() : AskToRetry();
}

void LoginAfterFTUE::AskToRetry() {
  if (TimeTracking::Exists()) TimeTracking::Instance()->timeOpenApp = timeTrack;
  CoreAnalytic::SafeLogEvent(false, EventName::login_after_ftue_failed, {{EventParam::duration, timeTrack}});
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("LOGIN_NO_NETWORK"))
      .WithYesButton(Localized("LOGIN_RETRY"), {this, [this] { Login(); }})
      .Show();
}

Task<> LoginAfterFTUE::LoginStatic() {
  co_await SignIn();
  // SignIn also returns when it fails or when another attempt is running, so the state itself is
  // awaited.
  co_await Until(IsSignedIn);
  GoHome();
}

}  // namespace Varnholt
