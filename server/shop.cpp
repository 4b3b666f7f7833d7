/// What the shop sells, and what only the server can make: gear with ids that no other has, the contents of boxes,
/// buildings.
#include "server/content.h"
#include "server/gears.h"
#include "server/handlers.h"
#include "server/profile.h"

namespace Server {

GetShopDataResponse GetShop(Call& call) { return call.content.shop; }

std::vector<PlayerGearViewModel> CreateGears(Call& call, const CreateGearsCommand& command) {
  constexpr size_t most = 1000;
  // A longer list is refused as a whole, before NewGear is called for any of it.
  ExpectAtMost(command.gearIds.size(), most);
  std::vector<PlayerGearViewModel> gears;
  for (int id : command.gearIds) gears.push_back(NewGear(call, id));
  return gears;
}

/// One of that rarity; after so many boxes the best comes for certain.
static GameRarity DrawRarity(Call& call, const GameGachaRateDto& box, int opened) {
  // Depends on how many boxes were opened in all, not on how many in this request. A count of 0
  // means no guarantee, and must not reach the remainder.
  if (box.guaranteeRarity && box.guaranteeCount > 0 && opened % box.guaranteeCount == 0) return *box.guaranteeRarity;
  const float rates[] = {box.commonRate, box.rareRate, box.epicRate, box.legendaryRate};
  // The rates share out the range from 0 to 100 in their order. With 50, 30, 15 and 5, a draw of
  // 90 goes to 40, 10 and -5, which gives GameRarity(2).
  double drawn = call.random.Float(0, 100);
  for (int rarity = 0; rarity < 4; ++rarity)
    if ((drawn -= rates[rarity]) < 0) return GameRarity(rarity);
  // Whatever the rates leave over of the 100 counts as common.
  return GameRarity::Common;
}

ConsumeGachaBoxResponse OpenGachaBox(Call& call, const ConsumeGachaBoxQuery& query) {
  constexpr int most = 100;
  const GameGachaRateDto* box = call.content.FindGacha(query.gachaBoxId);
  if (!box) throw Refusal(ServiceError::NotFound);
  // Refused before the profile is read, so an amount of 0 or less never reaches the count.
  if (query.amount < 1 || query.amount > most) throw Refusal("From one to a hundred at once");
  Profile profile(call.data, call.player);
  std::vector<PlayerGachaBoxViewModel> boxes = profile.Get(&VnUserProfile::gachaBoxes);
  // Starts at 0 for a box that the player hasn't opened before. It must stay a reference, or the
  // new count wouldn't get into the list that is saved.
  PlayerGachaBoxViewModel& opened = FindOrAdd(boxes, {{}, box->id, 0});
  if (opened.openCount > INT_MAX - query.amount) throw Refusal("No more of these can be counted");
  ConsumeGachaBoxResponse answer;
  for (int i = 0; i < query.amount; ++i) {
    GameResource& gear = answer.resources.emplace_back();
    // The count goes up within the loop, so a guarantee can fall on any box of the request, and on
    // several of them.
    gear.gear = std::make_shared<PlayerGearViewModel>(NewGear(call, DrawRarity(call, *box, ++opened.openCount)));
    gear.itemCategory = ItemCategory::Gear;
    gear.id = gear.gear->gearId;
    gear.amount = 1;
    gear.processed = true;
  }
  answer.openCount = opened.openCount;
  // Saved once, after the last box: if making a gear throws, this count isn't written.
  profile.Set(&VnUserProfile::gachaBoxes, boxes);
  return answer;
}

std::vector<BuildingPlacementViewModel> PurchaseBuilding(Call& call, const Qov::PurchaseBuilding& command) {
  ExpectLatestPhone(call);
  const GameBuildingConfig* kind = call.content.FindBuilding(command.buildingId);
  if (!kind || !kind->purchaseable) throw Refusal(ServiceError::NotFound);
  Profile profile(call.data, call.player);
  std::vector<BuildingPlacementViewModel> buildings = profile.Get(&VnUserProfile::buildings);
  // One pass finds both: how many there are of this kind, and the highest id among buildings of
  // all kinds.
  int owned = 0, id = 0;
  for (const BuildingPlacementViewModel& building : buildings) {
    // The comparison adds 1 or 0.
    owned += building.buildingId == command.buildingId;
    id = std::max(id, building.id);
  }
  // The second test keeps id + 1 from overflowing.
  if (owned >= kind->maxNum || id == INT_MAX) throw Refusal("No more of these fit on the island");
  // With ids 1 and 4 on the island the new one gets 5; a gap isn't filled. On an empty island it
  // gets 1.
  buildings.push_back({{}, id + 1, command.buildingId});
  profile.Set(&VnUserProfile::buildings, buildings);
  return buildings;
}

}  // namespace Server
