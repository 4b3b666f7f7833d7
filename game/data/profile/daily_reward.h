#pragma once
#include "engine/format/date_time.h"
#include "game/data/profile/sync_list.h"

namespace Varnholt {

struct PlayerQuestItem {
  int id = 0;       // its place in the list
  int questId = 0;  // of the quest's configuration
  int currentValue = 0;
  bool hasClaim = false;
  int diff = 1;  // difficulty

  void Reset() { currentValue = 0, hasClaim = false; }
  bool IsSameEntity(const PlayerQuestItem& other) const { return id == other.id; }
  bool Equals(const PlayerQuestItem& other) const {
    return id == other.id && questId == other.questId && currentValue == other.currentValue &&
           hasClaim == other.hasClaim && diff == other.diff;
  }
  FIELDS(PlayerQuestItem, id, questId, currentValue, hasClaim, diff)
};

/// Everything of a player that counts by days. Days are those of the year, as `PlayerDay` tells them; -1 is none yet.
struct PlayerDailyReward {
  int dayNumber = 0, dayZone = 0;  // which day it is: since year 1, and in which time zone, in minutes before UTC

  int dayClaimDailyReward = 0;  // the last sign-in day claimed
  std::vector<int> listClaimedDailyRewards;
  int dateClaimDailyReward = -1;

  int passTutDailyReward = 0, passTutAdvBase = 0, passTutBattlePass = 0, passTutGameMode = 0, passTutRelic = 0,
      passTutTowerDefend = 0, passTutAdvLeague = 0;
  int passTutAdv = 0;  // 1 shows the campaign's starting hint once

  int dateReceiveResourceRushTicket = -1;
  int numGoldRushAd = 0, numSoulRushAd = 0, numBossTowerAd = 0;  // left for today

  std::vector<PlayerQuestItem> listPlayerQuestItem;
  std::vector<bool> listGiftClaim, listGiftClaimWeekly;
  int todayQuestXp = 0, weeklyQuestXp = 0;
  int dayInit = -1;
  int weekInit = 0;  // the Monday on which the points of the week began, in days since year 1

  std::optional<DateTime> latestReceiveAfkCollect, latestUseAdsToAfkCollect, latestUseStaminaToAfkCollect;  // UTC
  int currentAfkCollectByAdsSlot = 0, currentAfkCollectByStaminaAdsSlot = 0;
  int chancesDay = 0;  // to which these two belong, since year 1

  std::optional<DateTime> LocalLatestReceiveAfkCollect() const;
  std::optional<DateTime> LocalLatestUseAdsToAfkCollect() const;
  void SetLocalLatestReceiveAfkCollect(const DateTime& local);
  void SetLocalLatestUseAdsToAfkCollect(const DateTime& local);
  void ResetDailyQuest() {}
  /// Since year 1.
  static int DayNumber(const DateTime& time) { return int(time.Ticks() / TimeSpan::perDay); }
  /// What was claimed on another device counts here too, as far as it belongs to the same day and calendar. Of two days
  /// or weeks the later one goes on, unless a wrong clock has begun it: `now` is UTC. The backend leaves some of it to
  /// the devices.
  void JoinClaims(const PlayerDailyReward& other, const DateTime& now, bool isOnDevice = true);

  static void Mark(FieldMarks& marks) {
    marks.UpperCaseNames({"passTutAdvBase", "passTutBattlePass", "passTutGameMode", "passTutRelic",
                          "passTutTowerDefend", "passTutAdvLeague", "passTutAdv", "listPlayerQuestItem",
                          "listGiftClaim", "listGiftClaimWeekly", "todayQuestXp", "weeklyQuestXp", "dayInit",
                          "weekInit", "dayNumber", "dayZone", "chancesDay"});
  }
  FIELDS(PlayerDailyReward, dayClaimDailyReward, listClaimedDailyRewards, dateClaimDailyReward, passTutDailyReward,
         passTutAdvBase, passTutBattlePass, passTutGameMode, passTutRelic, passTutTowerDefend, passTutAdvLeague,
         passTutAdv, dateReceiveResourceRushTicket, numGoldRushAd, numSoulRushAd, numBossTowerAd, listPlayerQuestItem,
         listGiftClaim, listGiftClaimWeekly, todayQuestXp, weeklyQuestXp, dayInit, weekInit, latestReceiveAfkCollect,
         latestUseAdsToAfkCollect, latestUseStaminaToAfkCollect, currentAfkCollectByAdsSlot,
         currentAfkCollectByStaminaAdsSlot, dayNumber, dayZone, chancesDay)
};

/// What a sync of the above sends: the values as they are, of the quests only what changed.
struct SyncDiffPlayerDailyReward {
  int dayClaimDailyReward = 0;
  std::vector<int> listClaimedDailyRewards;
  int dateClaimDailyReward = 0, passTutDailyReward = 0, passTutAdvBase = 0, passTutBattlePass = 0,
      passTutTowerDefend = 0, passTutAdvLeague = 0, passTutAdv = 0, passTutRelic = 0;
  SyncListDto<PlayerQuestItem> listPlayerQuestItem;
  std::vector<bool> listGiftClaim, listGiftClaimWeekly;
  int todayQuestXp = 0, weeklyQuestXp = 0, dayInit = 0, weekInit = 0;
  std::optional<DateTime> latestReceiveAfkCollect, latestUseAdsToAfkCollect, latestUseStaminaToAfkCollect;
  int currentAfkCollectByAdsSlot = 0, currentAfkCollectByStaminaAdsSlot = 0;
  int dateReceiveResourceRushTicket = 0, numGoldRushAd = 0, numSoulRushAd = 0, numBossTowerAd = 0, passTutGameMode = 0;
  int dayNumber = 0, dayZone = 0, chancesDay = 0;

  SyncDiffPlayerDailyReward() = default;
  SyncDiffPlayerDailyReward(const PlayerDailyReward& lastState, const PlayerDailyReward& currentState,
                            const SyncDiffPlayerDailyReward& unanswered);

  static void Mark(FieldMarks& marks) { PlayerDailyReward::Mark(marks); }
  FIELDS(SyncDiffPlayerDailyReward, dayClaimDailyReward, listClaimedDailyRewards, dateClaimDailyReward,
         passTutDailyReward, passTutAdvBase, passTutBattlePass, passTutTowerDefend, passTutAdvLeague, passTutAdv,
         passTutRelic, listPlayerQuestItem, listGiftClaim, listGiftClaimWeekly, todayQuestXp, weeklyQuestXp, dayInit,
         weekInit, latestReceiveAfkCollect, latestUseAdsToAfkCollect, latestUseStaminaToAfkCollect,
         currentAfkCollectByAdsSlot, currentAfkCollectByStaminaAdsSlot, dateReceiveResourceRushTicket, numGoldRushAd,
         numSoulRushAd, numBossTowerAd, passTutGameMode, dayNumber, dayZone, chancesDay)
};

/// Keys of the profile's free values.
namespace ClaimRewardSocial {
constexpr const char* hasClaimDiscord = "hasClaimDiscord";
constexpr const char* hasClaimFacebook = "hasClaimFacebook";
constexpr const char* hasClaimTiktok = "hasClaimTiktok";
}  // namespace ClaimRewardSocial

}  // namespace Varnholt
