#pragma once
#include "game/backend/base_service.h"
#include "game/data/profile_requests.h"

namespace Qov {

/// Asks the backend about the player's profile, and tells it what changed there.
class ProfileService : public BaseService {
public:
  using BaseService::BaseService;

  /// A first step of somebody who may have no account yet. Nobody waits for the answer.
  void LogEvent(const std::string& event);

  /// Kept on this device at once, and uploaded with the next sync.
  void SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings);
  /// How far the tutorial came; only while a player is signed in.
  void UpdateFtueStep(const UpdateFtueStatusCommand& command);
};

}  // namespace Qov
