/*
 * Starts the social network and signs the player in, with each stage of the start reported to
 * analytics once per device. FacebookLogin initializes the network if needed, waits until it is
 * ready and then asks for the sign-in. onFbLoggedIn is called only after that succeeds.
 */
#include "game/core/analytics/facebook_init.h"

#include "engine/base/log.h"
#include "engine/services/sign_in.h"
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

void FacebookInit::InitializeFacebook() {
  if (SocialNetwork::Get().IsInitialized()) return OnInitFacebookComplete();
  CoreAnalytic::SafeLogEvent(true, EventName::fb_init);
  // The answer may come after this component is gone; the Ref then tests false and nothing is
  // called.
  SocialNetwork::Get().Initialize([self = Ref(this)] {
    if (self) self->OnInitFacebookComplete();
  });
}

// Also reached directly when the network was already initialized, so the app is activated in that
// case too.
void FacebookInit::OnInitFacebookComplete() {
  if (!SocialNetwork::Get().IsInitialized()) return CoreAnalytic::SafeLogEvent(true, EventName::fb_init_failed);
  SocialNetwork::Get().ActivateApp();
  CoreAnalytic::SafeLogEvent(true, EventName::fb_init_success);
}

void FacebookInit::FacebookLogin() { StartRoutine(LogIn()); }

Routine FacebookInit::LogIn() {
  if (!SocialNetwork::Get().IsInitialized()) InitializeFacebook();
  co_await Until([] { return SocialNetwork::Get().IsInitialized(); });
  try {
    SocialNetwork::Result result = co_await SocialNetwork::Get().LogIn({"public_profile", "email"});
    // A returned result doesn't yet mean success, so the network itself is asked whether the
    // player is signed in.
    if (!SocialNetwork::Get().IsLoggedIn()) {
      Log(result.raw);
      co_return;
    }
  } catch (const std::exception& error) {
    Log(std::string("[FOO] ") + error.what());
    co_return;
  }
  Log("signed in to the social network");
  if (onFbLoggedIn) onFbLoggedIn();
}

}  // namespace Varnholt
