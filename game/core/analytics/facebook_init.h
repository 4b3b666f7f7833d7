#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Starts the library of the social network and signs in there.
class FacebookInit : public FastSingleton<FacebookInit> {
public:
  std::function<void()> onFbLoggedIn;

  void InitializeFacebook();
  /// Waits for the library for as long as that takes.
  void FacebookLogin();

private:
  void OnInitFacebookComplete();
  Routine LogIn();
  FIELDS(FacebookInit)
};

}  // namespace Varnholt
