#include "game/data/profile/daily_reward.h"

namespace Varnholt {

namespace {

std::optional<DateTime> Local(const std::optional<DateTime>& utc) {
  return utc ? std::optional(utc->ToLocal()) : std::nullopt;
}

}  // namespace

std::optional<DateTime> PlayerDailyReward::LocalLatestReceiveAfkCollect() const {
  return Local(latestReceiveAfkCollect);
}
std::optional<DateTime> PlayerDailyReward::LocalLatestUseAdsToAfkCollect() const {
  return Local(latestUseAdsToAfkCollect);
}
void PlayerDailyReward::SetLocalLatestReceiveAfkCollect(const DateTime& local) {
  latestReceiveAfkCollect = local.ToUtc();
}
void PlayerDailyReward::SetLocalLatestUseAdsToAfkCollect(const DateTime& local) {
  latestUseAdsToAfkCollect = local.ToUtc();
}

SyncDiffPlayerDailyReward::SyncDiffPlayerDailyReward(const PlayerDailyReward& lastState,
                                                     const PlayerDailyReward& currentState,
                                                     const SyncDiffPlayerDailyReward& unanswered)
    : dayClaimDailyReward(currentState.dayClaimDailyReward),
      listClaimedDailyRewards(currentState.listClaimedDailyRewards),
      dateClaimDailyReward(currentState.dateClaimDailyReward),
      passTutDailyReward(currentState.passTutDailyReward),
      passTutAdvBase(currentState.passTutAdvBase),
      passTutBattlePass(currentState.passTutBattlePass),
      passTutTowerDefend(currentState.passTutTowerDefend),
      passTutAdvLeague(currentState.passTutAdvLeague),
      passTutAdv(currentState.passTutAdv),
      passTutRelic(currentState.passTutRelic),
      listPlayerQuestItem(lastState.listPlayerQuestItem, currentState.listPlayerQuestItem,
                          unanswered.listPlayerQuestItem),
      listGiftClaim(currentState.listGiftClaim),
      listGiftClaimWeekly(currentState.listGiftClaimWeekly),
      todayQuestXp(currentState.todayQuestXp),
      weeklyQuestXp(currentState.weeklyQuestXp),
      dayInit(currentState.dayInit),
      latestReceiveAfkCollect(currentState.latestReceiveAfkCollect),
      latestUseAdsToAfkCollect(currentState.latestUseAdsToAfkCollect),
      latestUseStaminaToAfkCollect(currentState.latestUseStaminaToAfkCollect),
      currentAfkCollectByAdsSlot(currentState.currentAfkCollectByAdsSlot),
      currentAfkCollectByStaminaAdsSlot(currentState.currentAfkCollectByStaminaAdsSlot),
      dateReceiveResourceRushTicket(currentState.dateReceiveResourceRushTicket),
      numGoldRushAd(currentState.numGoldRushAd),
      numSoulRushAd(currentState.numSoulRushAd),
      numBossTowerAd(currentState.numBossTowerAd),
      passTutGameMode(currentState.passTutGameMode) {}

}  // namespace Varnholt
