#pragma once
#include "game/backend/remote_values/remote_config_data.h"
#include "game/data/profile/user_profile.h"

class Testbed;

namespace Varnholt {

enum class When {
  Once,
  Daily,   // in each visit
  AtLast,  // in the last one, as it would change how fast the player gets on
};

/// Something that the game offers its players, and how they use it: by touches, from the home screen on.
struct Feature {
  const char* name;
  int (*count)();                                  // grows with each use
  void (*use)(Testbed& game) = nullptr;            // none for what comes by itself
  int Qov::RemoteConfigData::* chapter = nullptr;  // that opens it
  When when = When::Once;
};

std::span<const Feature> Features();
/// Of whoever plays.
const VnUserProfile& Profile();

}  // namespace Varnholt
