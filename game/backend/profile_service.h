#pragma once
#include "engine/routines/task.h"
#include "game/core/names.h"

namespace Qov {

/// Asks the backend about the player's profile, and tells it what changed there.
class ProfileService {
public:
  /// A first step of somebody who may have no account yet. Nobody waits for the answer.
  void LogEvent(const std::string& event);
};

}  // namespace Qov
