#pragma once
#include "engine/data/guid.h"
#include "game/backend/services/base_service.h"
#include "game/backend/sync/sync_turn.h"
#include "game/data/profile/profile_requests.h"

namespace Varnholt {
struct VnUserProfile;
}

namespace Qov {

enum class ProfileSyncTag : int;
struct UploadId;
struct PlayerActionLogVm;
struct ResourceChangeLogVm;

/// Asks the backend about the player's profile, and tells it what changed there.
class ProfileService : public BaseService {
public:
  using BaseService::BaseService;

  // Of the whole profile. None when the backend doesn't answer.
  /// The player's, with everything else that is theirs; it is then the session's. While the backend is away, what this
  /// device kept in the last minutes will do.
  Task<std::shared_ptr<VnUserProfile>> GetProfileV2(int64_t playerId);
  /// Another device has gone on: until the backend's profile is here, nothing will do in its place.
  void DistrustLocalCopy();
  Task<std::shared_ptr<VnUserProfile>> GetProfile();
  /// In place of the backend's. When it doesn't arrive, the unsent parts follow one by one.
  Task<> SyncLocalProfile(const VnUserProfile& profile);
  /// In place of the backend's, too: in it is all that the backend `had` in an earlier session, before it lost that.
  /// The device's files have it, and stay as they are until it has arrived. False when the backend may still lack it.
  Task<bool> BringBack(const VnUserProfile& profile, std::shared_ptr<const VnUserProfile> had, Guid hadIn,
                       UploadId upload);
  /// Puts a new player's base there.
  Task<std::shared_ptr<VnUserProfile>> SetupProfile(std::string nickName, int mapType,
                                                    std::vector<MapModuleViewModel> modules,
                                                    std::vector<SerializedVector2> bridgePositions,
                                                    std::vector<BuildingPlacementViewModel> buildings);

  // Each tells the backend one part of the profile as it is by then: whole, or as `Diff` what differs from the state
  // that it confirmed last. They end with the answer; a part that didn't arrive is marked as changed again.
  Task<> SyncBaseProfile();
  Task<> SyncAssets();
  Task<> SyncDiffAssets();
  Task<> SyncMap();
  Task<> SyncHeroes();
  Task<> SyncDiffHeroes();
  Task<> SyncAdventureLog();
  Task<> SyncRpgRoute();
  Task<> SyncDatas();
  Task<> SyncDiffDatas();
  Task<> SyncDaily();
  Task<> SyncDiffDaily();
  Task<> SyncCarnival();
  Task<> SyncDiffCarnival();
  Task<> SyncDiffRelic();
  Task<> SyncDiffTrainingHeroes();

  // Nobody waits for the answers; what doesn't arrive is lost.
  void UpdateActionLogs(const std::vector<PlayerActionLogVm>& actions);
  void UpdateChangeLogs(const std::vector<ResourceChangeLogVm>& changes);
  /// A first step of somebody who may have no account yet.
  void LogEvent(const std::string& event);

  /// Of somebody else. None when the backend doesn't know them.
  Task<std::optional<VnPublicUserProfile>> GetPublicProfile(int64_t playerId);
  Task<> SaveTeam(UpdatePlayerTeamCommand updateCommand);
  /// Kept on this device at once, and uploaded with the next sync.
  void SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings);
  /// How far the tutorial came; only while a player is signed in. None when the backend didn't hear of it.
  Task<std::optional<EmptyServiceResponse>> UpdateFtueStep(UpdateFtueStatusCommand command);
  const std::vector<int>& GetClaimedAdventureProgressionLevels() const;
  /// Whoever claims marks the adventure log as changed.
  Task<bool> ClaimClaimedAdventureProgressionLevels(std::vector<int> ids, bool preferLocal);
  /// At the backend; nothing changes here.
  Task<bool> DeleteAccount();

private:
  template <class Command>
  Task<> Sync(const char* route, SyncTurn& turn, ProfileSyncTag tag);
  template <class TResult, class Body>
  Task<ServiceResult<TResult>> Upload(const char* route, Body body, std::vector<ProfileSyncTag> parts, UploadId upload);

  SyncTurn mutProfile, mutAsset, mutDiffAsset, mutMap, mutHeroes, mutDiffHero, mutAdventureLog, mutRpgRoute, mutData,
      mutDiffData, mutDaily, mutDiffDaily, mutCanival, mutDiffCarnival, mutDiffRelic, mutDiffTraining;
};

}  // namespace Qov
