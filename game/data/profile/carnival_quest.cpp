/*
 * Counts purchases, merges the event's progress from another device and builds the record that
 * reports changes. Merging takes the larger number or the set flag, never a sum, because both
 * sides may already contain the same progress. The sync record compares old and new state for its
 * three keyed lists and copies the rest from the current state.
 */
#include "game/data/profile/carnival_quest.h"

namespace Varnholt {

void PlayerCarnivalQuest::IncreasePurchasePack(int packId) {
  auto pack = std::find_if(listPackBuyed.begin(), listPackBuyed.end(), [&](auto& pack) { return pack.id == packId; });
  // A first purchase starts at 0 and is counted below. The iterator is taken anew from insert,
  // since growing the vector invalidates the old one.
  if (pack == listPackBuyed.end()) pack = listPackBuyed.insert(pack, {{}, packId, 0});
  ++pack->purchaseCount;
}

void PlayerCarnivalQuest::JoinClaims(const PlayerCarnivalQuest& other) {
  JoinFlags(listGiftClaim, other.listGiftClaim);
  JoinEntries(listPlayerQuestItem, other.listPlayerQuestItem,
              [](auto& mine, const auto& theirs) { mine.hasClaim |= theirs.hasClaim; });
  // Progress of 3 here and 5 there becomes 5, not 8.
  JoinEntries(listPlayerQuestProgress, other.listPlayerQuestProgress, [](auto& mine, const auto& theirs) {
    mine.currentValue = std::max(mine.currentValue, theirs.currentValue);
  });
  JoinEntries(listPackBuyed, other.listPackBuyed, [](auto& mine, const auto& theirs) {
    mine.purchaseCount = std::max(mine.purchaseCount, theirs.purchaseCount);
  });
  totalQuestXp = std::max(totalQuestXp, other.totalQuestXp);
  // The later day wins, so days opened on either device stay open. dayInit is not joined and keeps
  // its own value.
  countingDay = std::max(countingDay, other.countingDay);
}

SyncDiffPlayerCarnivalQuest::SyncDiffPlayerCarnivalQuest(const PlayerCarnivalQuest& lastState,
                                                         const PlayerCarnivalQuest& currentState,
                                                         const SyncDiffPlayerCarnivalQuest& unanswered)
    : listPlayerQuestItem(lastState.listPlayerQuestItem, currentState.listPlayerQuestItem,
                          unanswered.listPlayerQuestItem),
      listPlayerQuestProgress(lastState.listPlayerQuestProgress, currentState.listPlayerQuestProgress,
                              unanswered.listPlayerQuestProgress),
      listGiftClaim(currentState.listGiftClaim),
      listPackBuyed(lastState.listPackBuyed, currentState.listPackBuyed, unanswered.listPackBuyed),
      totalQuestXp(currentState.totalQuestXp),
      dayInit(currentState.dayInit),
      countingDay(currentState.countingDay) {}

}  // namespace Varnholt
