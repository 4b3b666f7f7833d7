#pragma once
#include "game/backend/services/base_service.h"
#include "game/data/game_resource.h"
#include "game/data/gear/gear_data.h"
#include "game/data/profile/profile_records.h"

namespace Qov {

struct UpdateItemsRequest : UpperCaseRecord {
  std::vector<GameResource> insertResources, deleteResources;
  FIELDS(UpdateItemsRequest, insertResources, deleteResources)
};

/// Changes what the player's profile says they own; all or nothing.
class InventoryService : public BaseService {
public:
  using BaseService::BaseService;

  /// Currencies only; anything else is passed over. False when the profile holds less than is to be taken. What is
  /// given is never refused, not even a negative amount.
  bool UpdateInventoryLocal(const std::vector<GameResource>& insertResources,
                            const std::vector<GameResource>& deleteResources);
  /// Gear that the profile knows is brought up to date, and worn by its owner; what goes is worn by nobody. False when
  /// one to delete isn't there.
  bool UpdateGearLocal(const GearList& insertGears, const GearList& deleteGears, bool markSave);
  /// Uploads soon when gear came or went since the last time.
  void SyncUpsert();

  /// At the backend, not in the profile here. None when it refuses.
  Task<std::optional<InventoryViewModel>> UpdateInventoryAsync(std::vector<GameResource> insertResources,
                                                               std::vector<GameResource> deleteResources);

private:
  bool isUpsert = false;
};

}  // namespace Qov
