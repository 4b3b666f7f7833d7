/// The seven-day event.
#pragma once
#include "game/data/profile/sync_list.h"

namespace Varnholt {

ENUM(DayCarnivalQuestType, ClearChapter, UpgradeHero, GetFreeResource, AfkCollect, ObtainGear, Login, SpendGem)

struct PlayerQuestCarnivalItem {
  int questCarnivalId = 0;
  bool hasClaim = false;
  // Identity and content are asked separately: quest 4 unclaimed and quest 4 claimed are the same
  // entity but not equal, so a changed entry can be told from a new one.
  bool IsSameEntity(const PlayerQuestCarnivalItem& other) const { return questCarnivalId == other.questCarnivalId; }
  bool Equals(const PlayerQuestCarnivalItem& other) const { return IsSameEntity(other) && hasClaim == other.hasClaim; }
  FIELDS(PlayerQuestCarnivalItem, questCarnivalId, hasClaim)
};

// Progress is kept by type, not by quest, so quests of one type share a single counter.
struct PlayerQuestCarnivalProgress {
  DayCarnivalQuestType questCarnivalType = DayCarnivalQuestType::ClearChapter;
  int currentValue = 0;
  bool IsSameEntity(const PlayerQuestCarnivalProgress& other) const {
    return questCarnivalType == other.questCarnivalType;
  }
  bool Equals(const PlayerQuestCarnivalProgress& other) const {
    return IsSameEntity(other) && currentValue == other.currentValue;
  }
  FIELDS(PlayerQuestCarnivalProgress, questCarnivalType, currentValue)
};

struct PlayerCarnivalPackBuyedDto : UpperCaseRecord {
  int id = 0, purchaseCount = 0;
  bool IsSameEntity(const PlayerCarnivalPackBuyedDto& other) const { return id == other.id; }
  // Compares the counts alone, so it says something only about two entries that IsSameEntity has
  // already matched.
  bool Equals(const PlayerCarnivalPackBuyedDto& other) const { return purchaseCount == other.purchaseCount; }
  FIELDS(PlayerCarnivalPackBuyedDto, id, purchaseCount)
};

struct PlayerCarnivalQuest {
  std::vector<PlayerQuestCarnivalItem> listPlayerQuestItem;
  std::vector<PlayerQuestCarnivalProgress> listPlayerQuestProgress;
  // The flags carry no id, so the position alone says which gift is meant and the order must not
  // change.
  std::vector<bool> listGiftClaim;
  std::vector<PlayerCarnivalPackBuyedDto> listPackBuyed;
  int totalQuestXp = 0;
  // Starts below zero, so a new record differs from one where the value is 0.
  int dayInit = -1;
  int countingDay = 0;  // days after it are locked

  void IncreasePurchasePack(int packId);
  /// What was reached, claimed and bought on another device counts here too.
  void JoinClaims(const PlayerCarnivalQuest& other);
  FIELDS(PlayerCarnivalQuest, listPlayerQuestItem, listPlayerQuestProgress, listGiftClaim, listPackBuyed, totalQuestXp,
         dayInit, countingDay)
};

// Mirrors PlayerCarnivalQuest member by member, so a field added there also needs its place here
// and in the constructor.
struct SyncDiffPlayerCarnivalQuest {
  SyncListDto<PlayerQuestCarnivalItem> listPlayerQuestItem;
  SyncListDto<PlayerQuestCarnivalProgress> listPlayerQuestProgress;
  std::vector<bool> listGiftClaim;
  SyncListDto<PlayerCarnivalPackBuyedDto> listPackBuyed;
  int totalQuestXp = 0, dayInit = 0, countingDay = 0;

  SyncDiffPlayerCarnivalQuest() = default;
  // lastState and unanswered matter only to the three SyncListDto members; the gift flags and
  // numbers are always sent whole.
  SyncDiffPlayerCarnivalQuest(const PlayerCarnivalQuest& lastState, const PlayerCarnivalQuest& currentState,
                              const SyncDiffPlayerCarnivalQuest& unanswered);
  FIELDS(SyncDiffPlayerCarnivalQuest, listPlayerQuestItem, listPlayerQuestProgress, listGiftClaim, listPackBuyed,
         totalQuestXp, dayInit, countingDay)
};

}  // namespace Varnholt
