#pragma once
#include "engine/precompiled.h"

namespace Server {

/// What every copy of the game knows and strangers don't. Without a value nobody gets in.
struct Keys {
  std::string apiKey;         // comes with every request
  std::string socketKeyWord;  // and with every live connection
  std::string localToken;     // signs in players without an account elsewhere
};

}  // namespace Server
