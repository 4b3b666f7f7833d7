#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

struct VnUserProfile;

/// Signs the player in, and hands the profile to everybody who works on it.
class AuthenticationManager : public Singleton<AuthenticationManager> {
public:
  /// Whoever plays on this device without an account: as its own file has them, or new.
  void LoginLocally();
  void LoadPlayerProfile(const std::shared_ptr<VnUserProfile>& profile);

private:
  FIELDS(AuthenticationManager)
};

}  // namespace Varnholt
