#pragma once
#include "engine/routines/task.h"
#include "game/data/profile_requests.h"

namespace Qov {

/// Asks the backend about the player's profile, and tells it what changed there.
class ProfileService {
public:
  /// A first step of somebody who may have no account yet. Nobody waits for the answer.
  void LogEvent(const std::string& event);
  /// How far the tutorial came; only while a player is signed in.
  void UpdateFtueStep(const UpdateFtueStatusCommand& command);
};

}  // namespace Qov
