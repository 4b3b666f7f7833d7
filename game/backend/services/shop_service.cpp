/*
 * Requests shop data, gears, boxes and buildings from the backend. Most methods pass one answer
 * on, but two do more. OpenGachaBox notes a request id on the device before it sends, so that a
 * lost answer can be asked for again, and PurchaseBuildingAsync changes the profile itself once
 * the backend has answered and the price is paid.
 */
#include "game/backend/services/shop_service.h"

#include "engine/data/numbers.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"

namespace Qov {

Task<std::optional<GetShopDataResponse>> ShopService::GetIapPacksAsync() {
  auto result = co_await _httpClient.GetDataAsync<GetShopDataResponse>(QovHttpPathConst::GetShopData);
  co_return std::move(result).Answer();
}

Task<std::optional<std::vector<PlayerGearViewModel>>> ShopService::CreateGears(std::vector<int> gearIds) {
  auto result = co_await _httpClient.GenericRequest<std::vector<PlayerGearViewModel>>(
      QovHttpPathConst::PostCreateGearId, MethodType::Post, CreateGearsCommand{{}, std::move(gearIds)});
  co_return std::move(result).Answer();
}

Task<std::optional<std::vector<PlayerGearViewModel>>> ShopService::ValidateGearStatus(std::vector<int> gearIds) {
  auto result = co_await _httpClient.GenericRequest<std::vector<PlayerGearViewModel>>(
      QovHttpPathConst::PostValidateGearId, MethodType::Post, ValidateGearsCommand{{}, std::move(gearIds)});
  co_return std::move(result).Answer();
}

// The slash at the end keeps box 1 apart from box 12 when claims are looked up by this beginning.
static std::string ClaimsOf(int gachaBoxId) { return "box/" + std::to_string(gachaBoxId) + "/"; }

int ShopService::UnansweredBoxes(int gachaBoxId) {
  const std::string kind = ClaimsOf(gachaBoxId);
  // What follows the kind is the amount: "box/7/10" gives 10. A claim with a "+" behind it is
  // passed over.
  for (const auto& [claim, id] : UnpaidClaims::OfKind(kind))
    if (const auto amount = TextToNumber<int>(claim.substr(kind.size()))) return *amount;  // not one under way twice
  return 0;
}

Task<std::optional<ConsumeGachaBoxResponse>> ShopService::OpenGachaBox(int gachaBoxId, int amount) {
  // Another player may be signed in by the time the answer comes, and this claim isn't theirs to
  // settle.
  const std::string player = _app.id;
  // Two openings of 10 of box 7 at the same time become "box/7/10" and "box/7/10+", so each has
  // its own id.
  std::string claim = ClaimsOf(gachaBoxId) + std::to_string(amount);
  while (!boxesUnderWay.Add(claim)) claim += "+";
  const std::string unanswered = UnpaidClaims::OfKind(claim).Get(claim, "");
  // An id left from a call without an answer is sent again; otherwise a new one is made.
  const std::string id = unanswered.empty() ? TextForm<Guid>::ToText(Guid::New()) : unanswered;
  // Awaited before the request goes out, so that the id is noted whatever happens to the answer.
  co_await UnpaidClaims::Note({{claim, id}});
  auto result = co_await _httpClient.GenericRequest<ConsumeGachaBoxResponse>(
      QovHttpPathConst::PostConsumeGacha, MethodType::Post, ConsumeGachaBoxQuery{{}, gachaBoxId, amount}, {.id = id});
  // Without data or a refusal the note stays, for UnansweredBoxes and for the next call to find.
  if (_app.id == player && (result.data || UnpaidClaims::IsRefused(result))) UnpaidClaims::Take(claim);
  // Freed even when no answer came, so that the next call arrives at the same claim and its id.
  boxesUnderWay.Remove(claim);
  co_return std::move(result).Answer();
}

Task<bool> ShopService::PurchaseBuildingAsync(int buildingId, std::function<bool()> pay, Cancellation cancellation) {
  const std::string player = _app.id;
  const auto result = co_await _httpClient.GenericRequest<PlacedBuildings>(
      QovHttpPathConst::PostPurchaseBuilding, MethodType::Post, PurchaseBuilding{{}, buildingId},
      {.showLoading = true, .cancellation = cancellation});
  if (!result.Succeeded() || !result.data || result.data->empty() || _app.id != player) co_return false;
  const BuildingPlacementViewModel& bought = result.data->back();  // of the others this device knows more
  // Fetched only after the wait, since the profile may have changed during it.
  PlacedBuildings& owned = _app.profile->buildings;
  // The order matters: `pay` runs only when the building isn't owned yet, and no wait lies between
  // paying and adding it.
  if (std::ranges::count(owned, bought.id, &BuildingPlacementViewModel::id) || !pay()) co_return false;
  owned.push_back(bought);
  _app.MarkProfileChange(ProfileSyncTag::Map, true);
  ServiceContainer::instance->mapService->SetListOwnedBuildings({_app.profile, &owned});
  _app.SyncChangedData();
  co_return true;
}

}  // namespace Qov
