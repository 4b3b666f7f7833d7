/*
 * Decides which pieces of gear can merge, without changing any of them. The tier of the main piece
 * selects a formula, and that formula sets the tiers of the ingredients and how they must resemble
 * the main piece. The same rules serve to test a single slot, to explain a refusal, and to search
 * a list for ingredients. `GearManager` supplies the formulas and carries out the merge.
 */
#include "game/gear/gear_merging.h"

#include "game/gear/gear_manager.h"

namespace Varnholt {

static bool MeetsRequirement(const GearData& gear, const GearData& main, GameGearMergeSlotRequirement requirement) {
  switch (requirement) {
    case GameGearMergeSlotRequirement::None:
      return true;
    case GameGearMergeSlotRequirement::SameItem:
      return gear.id == main.id;
    case GameGearMergeSlotRequirement::SameSlot:
      return gear.gearType == main.gearType;
  }
  return false;
}

static bool Fits(const GearData& gear, const GearData& main, std::optional<GearMergeRarity> tier,
                 const GameGearMergeFormular& formular) {
  // `tier` is empty where the formula has no such slot, and an empty optional equals no tier, so
  // nothing fits there.
  return gear.mergeRarity == tier && gear.uniqueID != main.uniqueID &&
         MeetsRequirement(gear, main, formular.slotRequirement);
}

const GameGearMergeFormular* GearMerging::FormularFor(const GearData& main) {
  const auto& formulars = GearManager::MergeFormulars();
  auto formular = std::ranges::find(formulars, main.mergeRarity, &GameGearMergeFormular::base);
  return formular == formulars.end() ? nullptr : &*formular;
}

bool GearMerging::FitsSlot1(const GearData& gear, const GearData& main) {
  const GameGearMergeFormular* formular = FormularFor(main);
  return formular && Fits(gear, main, formular->slot1, *formular);
}

bool GearMerging::FitsSlot2(const GearData& gear, const GearData& main) {
  const GameGearMergeFormular* formular = FormularFor(main);
  return formular && Fits(gear, main, formular->slot2, *formular);
}

const char* GearMerging::Objection(const GearData& main, const GearData& slot1, const GearData* slot2) {
  const GameGearMergeFormular* formular = FormularFor(main);
  // The order matters: the later checks read the formula, and the tier of slot 2 is read only once
  // a missing piece has been ruled out.
  if (!formular) return "MergeFormular not exist!";
  if (slot1.mergeRarity != formular->slot1) return "Slot 1 ingredient is not correct!";
  if (formular->slot2 && !slot2) return "Slot 2 ingredient is null!";
  if (formular->slot2 && slot2->mergeRarity != formular->slot2) return "Slot 2 ingredient is not correct!";
  if (!MeetsRequirement(slot1, main, formular->slotRequirement)) return "Require same item for slot 1";
  if (slot2 && !MeetsRequirement(*slot2, main, formular->slotRequirement)) return "Require same item for slot 2";
  const bool isTwice = slot1.uniqueID == main.uniqueID ||
                       (slot2 && (slot2->uniqueID == main.uniqueID || slot2->uniqueID == slot1.uniqueID));
  return isTwice ? "One piece of gear can't take two places" : nullptr;
}

std::optional<GearMerge> GearMerging::FindMerge(const std::shared_ptr<GearData>& main,
                                                std::span<const std::shared_ptr<GearData>> gears) {
  const GameGearMergeFormular* formular = FormularFor(*main);
  if (!formular) return {};
  GearMerge merge{main};
  // One pass fills both slots, and the `else` keeps a piece from taking two. If both want the same
  // tier and pieces 7 and 9 fit, 7 goes to slot 1 and 9 to slot 2.
  for (const auto& gear : gears)
    if (!merge.slot1 && Fits(*gear, *main, formular->slot1, *formular))
      merge.slot1 = gear;
    else if (!merge.slot2 && Fits(*gear, *main, formular->slot2, *formular))
      merge.slot2 = gear;
  if (!merge.slot1 || (formular->slot2 && !merge.slot2)) return {};
  return merge;
}

std::vector<GearMerge> GearMerging::FindAutoMerges(const GearList& gears, size_t most) {
  GearList left;
  std::ranges::copy_if(gears, std::back_inserter(left),
                       [](const auto& gear) { return gear->ownerId == -1 && gear->level == 1; });
  std::vector<GearMerge> merges;
  for (size_t next = 0; next < left.size() && merges.size() < most; ++next) {
    // Looks only at later pieces, so one that already was a main piece isn't used up by another.
    const auto merge = FindMerge(left[next], std::span(left).subspan(next + 1));
    if (!merge) continue;
    merges.push_back(*merge);
    // What is erased lies behind `next`, so the index stays valid: if A takes B and C out of A, B,
    // C, D, then A, D remain and D is next.
    std::erase_if(left, [&](const auto& gear) { return gear == merge->slot1 || gear == merge->slot2; });
  }
  return merges;
}

}  // namespace Varnholt
