#pragma once
#include "game/backend/services/base_service.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/shop_records.h"
#include "game/data/requests/shop_requests.h"

namespace Qov {

/// What the shop sells, and everything that only the backend can make: gears, the contents of boxes, buildings. None of
/// that is the player's before the game has paid for it and has it in the profile.
/// Failures are none or false.
class ShopService : public BaseService {
public:
  using BaseService::BaseService;
  Task<std::optional<GetShopDataResponse>> GetIapPacksAsync();
  Task<std::optional<GetShopDataResponse>> GetShareIapPacksAsync() { return GetIapPacksAsync(); }
  /// One new gear for each id of a model, in that order.
  Task<std::optional<std::vector<PlayerGearViewModel>>> CreateGears(std::vector<int> gearIds);
  /// Those of them that the backend knows as the player's.
  Task<std::optional<std::vector<PlayerGearViewModel>>> ValidateGearStatus(std::vector<int> gearIds);
  /// One whose answer was lost is not opened again: the next call for as many boxes gets what was in it.
  Task<std::optional<ConsumeGachaBoxResponse>> OpenGachaBox(int gachaBoxId, int amount);
  /// So many of that kind were asked for together, and no answer came; 0 when there are none.
  static int UnansweredBoxes(int gachaBoxId);
  /// When the backend has one, `pay` takes the price, and in the same stretch the building is in the player's store.
  /// Whatever goes wrong before that, nothing is paid and nothing bought.
  Task<bool> PurchaseBuildingAsync(int buildingId, std::function<bool()> pay, Cancellation cancellation = {});

private:
  Set<std::string> boxesUnderWay;
};

}  // namespace Qov
