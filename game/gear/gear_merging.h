/// What gear merges with.
#pragma once
#include "game/data/gear/gear_data.h"

namespace Varnholt {

struct GameGearMergeFormular;

/// The main piece rises, the others are used up.
struct GearMerge {
  std::shared_ptr<GearData> main, slot1, slot2;  // the last one only where the formula takes two
};

namespace GearMerging {
/// None for gear that can't rise.
const GameGearMergeFormular* FormularFor(const GearData& main);
// Whether the gear could lie in that slot beside the main piece.
bool FitsSlot1(const GearData& gear, const GearData& main);
bool FitsSlot2(const GearData& gear, const GearData& main);
/// Why these can't be merged; none when they can.
const char* Objection(const GearData& main, const GearData& slot1, const GearData* slot2);

/// With the first of these that fit.
std::optional<GearMerge> FindMerge(const std::shared_ptr<GearData>& main,
                                   std::span<const std::shared_ptr<GearData>> gears);
/// All that merge by themselves, or only so many: free gear of level 1, each piece at its first chance in this order.
std::vector<GearMerge> FindAutoMerges(const GearList& gears, size_t most = SIZE_MAX);
}  // namespace GearMerging

}  // namespace Varnholt
