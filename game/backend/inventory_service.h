#pragma once
#include "game/backend/base_service.h"
#include "game/data/game_resource.h"

namespace Qov {

/// Changes what the player's profile says they own.
class InventoryService : public BaseService {
public:
  using BaseService::BaseService;

  /// Currencies only; anything else is passed over. False, and nothing changes, when the profile holds less than is to
  /// be taken. What is given is never refused, not even a negative amount.
  bool UpdateInventoryLocal(const std::vector<GameResource>& insertResources,
                            const std::vector<GameResource>& deleteResources);
};

}  // namespace Qov
