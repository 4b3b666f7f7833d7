/// What the shop sells, and what only the server can make: gear with ids that no other has, the contents of boxes,
/// buildings.
#include "server/content/content.h"
#include "server/net/handlers.h"
#include "server/players/gears.h"
#include "server/players/profile.h"
#include "server/rewards/claims.h"

namespace Server {

GetShopDataResponse GetShop(Call& call) { return call.content.shop; }

std::vector<PlayerGearViewModel> CreateGears(Call& call, const CreateGearsCommand& command) {
  constexpr size_t most = 1000;
  // Checked before the first gear is made. An id that stands in the list twice gives two gears.
  ExpectAtMost(command.gearIds.size(), most);
  std::vector<PlayerGearViewModel> gears;
  for (int id : command.gearIds) gears.push_back(NewGear(call, id));
  return gears;
}

/// One of that rarity; after so many boxes the best comes for certain.
static GameRarity DrawRarity(Call& call, const GameGachaRateDto& box, int opened) {
  // The count includes the box being opened: with a guaranteeCount of 10, boxes 10, 20 and 30 skip
  // the draw. The test for more than 0 keeps the remainder from dividing by zero.
  if (box.guaranteeRarity && box.guaranteeCount > 0 && opened % box.guaranteeCount == 0) return *box.guaranteeRarity;
  const float rates[] = {box.commonRate, box.rareRate, box.epicRate, box.legendaryRate};
  // The rates are percentages, taken off one after another until the number falls below 0. With
  // 70, 20, 8 and 2, a draw of 85 leaves 15, then -5, and gives GameRarity(1).
  double drawn = call.random.Float(0, 100);
  for (int rarity = 0; rarity < 4; ++rarity)
    if ((drawn -= rates[rarity]) < 0) return GameRarity(rarity);
  // Reached when the rates add up to less than what was drawn.
  return GameRarity::Common;
}

ConsumeGachaBoxResponse OpenGachaBox(Call& call, const ConsumeGachaBoxQuery& query) {
  constexpr int most = 100;
  const GameGachaRateDto* box = call.content.FindGacha(query.gachaBoxId);
  if (!box) throw Refusal(ServiceError::NotFound);
  if (query.amount < 1 || query.amount > most) throw Refusal("From one to a hundred at once");
  Profile profile(call.data, call.player);
  std::vector<PlayerGachaBoxViewModel> boxes = profile.Get(&VnUserProfile::gachaBoxes);
  // A reference into boxes: counting it up changes the list that is saved below, and adding to the
  // list meanwhile could leave it dangling.
  PlayerGachaBoxViewModel& opened = FindOrAdd(boxes, {{}, box->id, 0});
  // Subtracts from the limit, because adding the amount to the count could itself overflow.
  if (opened.openCount > INT_MAX - query.amount) throw Refusal("No more of these can be counted");
  ConsumeGachaBoxResponse answer;
  for (int i = 0; i < query.amount; ++i) {
    GameResource& gear = answer.resources.emplace_back();
    // Counted up before the draw. After 8 boxes, 3 more are numbers 9, 10 and 11, so a guarantee
    // at 10 falls on the second.
    gear.gear = std::make_shared<PlayerGearViewModel>(NewGear(call, DrawRarity(call, *box, ++opened.openCount)));
    gear.itemCategory = ItemCategory::Gear;
    gear.id = gear.gear->gearId;
    gear.amount = 1;
    gear.processed = true;
  }
  answer.openCount = opened.openCount;
  profile.Set(&VnUserProfile::gachaBoxes, boxes);
  return answer;
}

static Refusal IslandIsFull() { return Refusal("No more of these fit on the island"); }

/// One that none of them has, nor any whose purchase the backend has yet to hear of.
static int NewBuildingId(Call& call, const std::vector<BuildingPlacementViewModel>& buildings) {
  constexpr const char* given = "building";
  // Claims remember the numbers given out, even while a building isn't in the profile yet. With 7
  // as the highest claim and 9 as the highest building, the new one gets 10.
  int64_t last =
      call.data.Number("SELECT max(id) FROM claims WHERE player = ? AND what = ?", call.player, given).value_or(0);
  for (const BuildingPlacementViewModel& building : buildings) last = std::max<int64_t>(last, building.id);
  // Ids go out as int, so the last possible one must not be counted past.
  if (last >= INT_MAX) throw IslandIsFull();
  // Keeps the number at once, so that the next purchase gets another even if this building never
  // reaches the profile.
  Claim(call, given, last + 1, IslandIsFull().error);
  return int(last + 1);
}

std::vector<BuildingPlacementViewModel> PurchaseBuilding(Call& call, const Qov::PurchaseBuilding& command) {
  ExpectLatestPhone(call);
  const GameBuildingConfig* kind = call.content.FindBuilding(command.buildingId);
  if (!kind || !kind->purchaseable) throw Refusal(ServiceError::NotFound);
  auto buildings = Profile(call.data, call.player).Get(&VnUserProfile::buildings);
  if (std::ranges::count(buildings, command.buildingId, &BuildingPlacementViewModel::buildingId) >= kind->maxNum)
    throw IslandIsFull();
  // The id is found before the list grows. The longer list goes into the answer and isn't saved
  // here; what stays in the database is the claim on the id.
  buildings.push_back({{}, NewBuildingId(call, buildings), command.buildingId});
  return buildings;
}

}  // namespace Server
