/*
 * Taps its way through the blacksmith's screen, guided by the game's own data instead of by what
 * the list shows. Each round asks for one possible merge, filters the list by the main piece's
 * type, picks the pieces one by one and confirms. The search starts afresh every time, as a merge
 * changes the gear that the last answer was built on. Once it finds nothing, the automatic merge
 * gets its turn.
 */
#include "tests/drivers/life/smith_visit.h"

#include "engine/input/sight.h"
#include "game/gear/gear_manager.h"
#include "game/gear/gear_merging.h"
#include "game/gear/views/gear_item_ui.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/life/curious_hand.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

constexpr int pansToEnd = 12, mostMerges = 50;
constexpr double afterPick = 0.3;  // seconds

constexpr std::pair<GearType, std::string_view> filters[] = {{GearType::Weapon, "Weapons"},
                                                             {GearType::Helmet, "Helmets"},
                                                             {GearType::Armor, "Armour"},
                                                             {GearType::Boot, "Boots"}};

/// A piece that is worn, with free ones that it can take up.
std::optional<GearMerge> NextMerge() {
  const GearList& all = GearManager::Instance()->GetAllItemGear();
  GearList free;
  // An owner of -1 marks gear that nobody wears.
  std::ranges::copy_if(all, std::back_inserter(free), [](const auto& gear) { return gear->ownerId == -1; });
  for (const auto& gear : all)
    if (gear->ownerId != -1)
      if (const auto merge = GearMerging::FindMerge(gear, free)) return merge;
  return {};
}

std::optional<Vec2> PlaceInList(const GearData& gear) {
  for (const Sight& sight : LookAtScreen()) {
    const auto* cell = sight.isReachable && sight.node ? sight.node->GetInParents<GearItemUI>() : nullptr;
    if (cell && cell->data && cell->data->uniqueID == gear.uniqueID) return sight.place;
  }
  return {};
}

/// Looks through the list to its end, and back.
void Pick(Testbed& game, const GearData& gear) {
  std::optional<Vec2> place = PlaceInList(gear);
  // Twelve pans go one way and twelve back, so the 25th failed look throws. The place is looked up
  // again after each pan, because the cells have moved.
  for (int pans = 0; !place; ++pans, place = PlaceInList(gear)) {
    if (pans == 2 * pansToEnd) throw Problem("the smith's list doesn't show " + gear.nameGear);
    game.Do(pans < pansToEnd ? "pan 0 300\npass 0.3" : "pan 0 -300\npass 0.3");
  }
  Hand::Tap(game, *place);
  game.RunFor(afterPick);
}

}  // namespace

void VisitSmith(Testbed& game) {
  TapSoon(game, "Blacksmith");
  int left = mostMerges;
  while (const auto merge = NextMerge()) {
    // Fifty merges may pass; finding a 51st throws, so a merge that changes nothing can't loop
    // forever.
    if (left-- == 0) throw Problem("there is always something more to merge");
    TapIfOpen(game,
              std::ranges::find(filters, merge->main->gearType, &std::pair<GearType, std::string_view>::first)->second);
    // The main piece goes first; a slot that the merge leaves empty is skipped.
    for (const auto& piece : {merge->main, merge->slot1, merge->slot2})
      if (piece) Pick(game, *piece);
    TapSoon(game, "Merge");
    AnswerAll(game);
  }
  TapIfOpen(game, "All");
  TapAll(game, {"AutoMerge"});
}

}  // namespace Varnholt
