#pragma once
#include "game/backend/base_service.h"
#include "game/data/profile_requests.h"

namespace Varnholt {
struct VnUserProfile;
}

namespace Qov {

/// Asks the backend about the player's profile, and tells it what changed there.
class ProfileService : public BaseService {
public:
  using BaseService::BaseService;

  // Of the whole profile. None when the backend doesn't answer.
  /// The player's, with everything else that is theirs; it is then the session's. While the backend is away, what this
  /// device kept in the last minutes will do.
  Task<std::shared_ptr<VnUserProfile>> GetProfileV2(int64_t playerId);
  Task<std::shared_ptr<VnUserProfile>> GetProfile();
  /// In place of the backend's. Nobody learns whether it arrived.
  Task<> SyncLocalProfile(const VnUserProfile& profile);
  /// Puts a new player's base there.
  Task<std::shared_ptr<VnUserProfile>> SetupProfile(std::string nickName, int mapType,
                                                    std::vector<MapModuleViewModel> modules,
                                                    std::vector<SerializedVector2> bridgePositions,
                                                    std::vector<BuildingPlacementViewModel> buildings);

  /// A first step of somebody who may have no account yet. Nobody waits for the answer.
  void LogEvent(const std::string& event);

  /// Kept on this device at once, and uploaded with the next sync.
  void SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings);
  /// How far the tutorial came; only while a player is signed in.
  void UpdateFtueStep(const UpdateFtueStatusCommand& command);
};

}  // namespace Qov
