/*
 * Keeps the season of the battle pass, the player's progress in it and what can be claimed. Season
 * and progress live in the app's extended profile, and battlePassData is derived from them:
 * UpdateBattlePassData builds it anew whenever either has been loaded or a claim was made.
 * LoadData and GetDataAsync both hand in an ended season first, then set the new one, then take
 * the progress, because TakeProgress drops whatever doesn't belong to the season that is set.
 * Changes by the player go into the kept record, and TellChange then marks it for syncing and has
 * notifications checked.
 */
#include "game/progression/battle_pass/battle_pass_manager.h"

#include "engine/format/number.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/files/cache_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/chapter_pay.h"
#include "game/economy/reward_claim.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/progression/battle_pass/battle_pass_ui_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

// Stands in for the id while no season is known, so ids can be compared without asking first.
constexpr int noSeason = -1;
const TimeSpan freshFor = TimeSpan::FromMinutes(1);
constexpr float secondsBetweenTries = 30;  // to hear of the next season

std::optional<BattlePassSeasonDto>& Season() { return QovApp::Instance().extendPlayerProfile.battlePassSeason; }
std::optional<BattlePassParticipantDto>& Kept() { return QovApp::Instance().extendPlayerProfile.battlePassParticipant; }
int SeasonNow() { return Season() ? Season()->id : noSeason; }

// Makes an empty record for the current season on first use, so callers can write to it. Code that
// only reads uses Kept and leaves a missing record missing.
BattlePassParticipantDto& Progress() {
  if (!Kept()) Kept() = BattlePassParticipantDto{.seasonId = SeasonNow()};
  return *Kept();
}

/// On another phone, whose progress may not have arrived.
bool IsPaid(int level, bool isFree) {
  return Qov::NamedGains::IsKnown(BattlePassParticipantDto::NameOf(SeasonNow(), level, isFree));
}

/// Whoever knows that it was paid for knows that it is the player's.
std::string NameOfBoughtLevel(int level) { return Format("battle_pass_{0}_level_{1}", {SeasonNow(), level}); }

/// What was reached in one that has ended comes with a letter, once the backend knows of it. False when it can't hear
/// it.
Task<bool> LeaveSeasonFor(std::optional<BattlePassSeasonDto> next) {
  // A kept record of season 4 is handed in when season 5 arrives. With the same season, no next
  // one or no record there is nothing to hand in, and the answer is true.
  const bool isLeaving = next && Kept() && Kept()->seasonId != noSeason && Kept()->seasonId < next->id;
  co_return !isLeaving || co_await QovApp::Instance().battlePassService.HandIn(*Kept());
}

/// What another device has reached counts here, too. A record of another season counts as none.
void TakeProgress(const std::optional<BattlePassParticipantDto>& remote) {
  const int season = SeasonNow();
  // An old record is replaced before the remote one is merged, so trophies and claims never carry
  // over from one season into another.
  if (!Kept() || Kept()->seasonId != season || season == noSeason)
    Kept() = BattlePassParticipantDto{.seasonId = season};
  if (remote && remote->seasonId == season) Kept()->ApplyRemoteBattlePass(*remote);
}

Task<std::optional<BattlePassSeasonDto>> FetchSeason() {
  auto answer = co_await QovApp::Instance().battlePassService.GetActiveBattlePass();
  // A failed request falls back on what is kept, so a lost connection doesn't end the season. An
  // answer that succeeds without data does clear it.
  co_return answer.Succeeded() ? answer.data : Season();
}

Task<std::optional<BattlePassParticipantDto>> FetchProgress() {
  auto answer = co_await QovApp::Instance().battlePassService.GetUserLeague();
  co_return answer.Succeeded() ? answer.data : Kept();
}

}  // namespace

void BattlePassManager::OnWake() {
  FastSingleton::OnWake();
  // UpdateBattlePassData writes its levels into this asset, so there has to be one even if none
  // was assigned.
  if (!battlePassData) battlePassData = NewAsset<BattlePassData>();
}

void BattlePassManager::OnEnable() {
  EventDispatcher::RegisterListener(EventID::AddQuestPoint, this, &BattlePassManager::AddQuestPoints);
  activeSceneChanged.Add(this, &BattlePassManager::RefreshAtHome);
  StartRoutine(FollowSeasons());
}

void BattlePassManager::OnDisable() {
  EventDispatcher::RemoveListener(EventID::AddQuestPoint, this, &BattlePassManager::AddQuestPoints);
  activeSceneChanged.Remove(this, &BattlePassManager::RefreshAtHome);
}

/// Whoever shows levels or a red dot looks again.
void BattlePassManager::TellChange() {
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::BattlePass, true);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

// ---- from the backend

void BattlePassManager::LoadData(const std::optional<BattlePassSeasonDto>& season,
                                 const std::optional<BattlePassParticipantDto>& participant) {
  // This has to come before TakeProgress, which discards the record that is handed in here.
  LeaveSeasonFor(season).Forget();  // known already, unless the phone's clocks were behind
  Season() = season;
  TakeProgress(participant);
  // The season is cached until it ends, but progress only for a minute, as another device can
  // change it.
  if (season) CacheHelper::SetDataAsync(CacheHelper::CacheBattlePassSeason, *season, season->endedAt);
  CacheHelper::SetDataAsync(CacheHelper::CacheBattlePassPlayer, Progress(), freshFor);
  UpdateBattlePassData();
}

void BattlePassManager::RefreshAtHome(const std::string& scene) {
  if (scene == SceneName::MainMenuScene) GetDataAsync();
}

/// Whoever stays where they are gets the next season, too.
Routine BattlePassManager::FollowSeasons() {
  // The pause comes after each round, so the first check is immediate, and a season that is still
  // over after fetching is asked for again 30 seconds later.
  for (;; co_await RealSeconds(secondsBetweenTries)) {
    co_await Until([this] { return Season() && !IsSeasonOn() && QovApp::Instance().IsPlaying(QovApp::Instance().id); });
    EventDispatcher::PostEvent(EventID::UpdateBattlePassTrophy, this);  // nothing is on sale until the next one is here
    co_await GetDataAsync();
  }
}

Task<> BattlePassManager::GetDataAsync() {
  // The player can change during any of the waits below. The id is compared after them, so that
  // one player's data doesn't end up in another's profile.
  const std::string player = QovApp::Instance().id;
  // The device's clock, which the cache goes by, may be slow.
  if (!IsSeasonOn()) CacheHelper::RemoveDataAsync(CacheHelper::CacheBattlePassSeason);
  const auto season = co_await CacheHelper::TryToGetAsync(CacheHelper::CacheBattlePassSeason, &FetchSeason, freshFor);
  const auto progress =
      co_await CacheHelper::TryToGetAsync(CacheHelper::CacheBattlePassPlayer, &FetchProgress, freshFor);
  // If the old season can't be handed in, nothing is replaced: its record stays, and a later call
  // tries again.
  if (QovApp::Instance().id != player || !co_await LeaveSeasonFor(season)) co_return;
  if (QovApp::Instance().id != player) co_return;
  Season() = season;
  TakeProgress(progress);
  UpdateBattlePassData();
  EventDispatcher::PostEvent(EventID::UpdateBattlePassTrophy, this);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void BattlePassManager::UpdateBattlePassData() {
  std::vector<BattlePassMilestoneData>& levels = battlePassData->milestonesData;
  levels.clear();
  std::vector<BattlePassSeasonMilestoneDto> milestones;
  if (Season()) milestones = Season()->milestones;
  // Sorting brings entries for the same milestone together, and the loop folds them into one
  // level. Two entries for milestone 3 that need 200 and 250 trophies give one level at 250, with
  // the price of the first and the rewards of the second.
  std::ranges::stable_sort(milestones, {}, &BattlePassSeasonMilestoneDto::milestone);
  for (const BattlePassSeasonMilestoneDto& milestone : milestones) {
    if (levels.empty() || levels.back().level != milestone.milestone)
      levels.push_back({.level = milestone.milestone, .unlockPrice = milestone.price.value_or(GameResource())});
    BattlePassMilestoneData& level = levels.back();
    level.amountTrophy = std::max(level.amountTrophy, milestone.requiredTrophy);
    level.free = {IsPaid(level.level, true), ChapterPay::ForPlayer(milestone.freemiumReward.value_or(GameResource()))};
    level.premium = {IsPaid(level.level, false),
                     ChapterPay::ForPlayer(milestone.premiumReward.value_or(GameResource()))};
  }
  // A bought level lifts the trophies to what it needs. With 320 trophies and a purchase on record
  // for a level at 500, they become 500, even if the synced record didn't include it.
  for (const BattlePassMilestoneData& level : levels)
    if (Qov::NamedGains::IsKnown(NameOfBoughtLevel(level.level)))
      Progress().trophy = std::max(Progress().trophy, level.amountTrophy);
  // Claims are only ever added to what IsPaid has found. One for a level that the season doesn't
  // have is skipped.
  for (const BattlePassParticipantMilestoneDto& claimed : Progress().milestones) {
    const auto level = std::ranges::find(levels, claimed.milestone, &BattlePassMilestoneData::level);
    if (level == levels.end()) continue;
    level->free.hasClaimed |= claimed.freemium;
    level->premium.hasClaimed |= claimed.premium;
  }
  // The trophies may have been raised above, so the profile is saved on each rebuild.
  QovApp::Instance().SaveExtendLocalProfile();
}

// ---- trophies

int BattlePassManager::GetTrophy() { return Kept() ? Kept()->trophy : 0; }

void BattlePassManager::SetTrophy(int trophy) {
  // Never lowers the count, so buying levels can't take away trophies that were earned beyond
  // them.
  Progress().trophy = std::max(Progress().trophy, trophy);
  TellChange();
}

void BattlePassManager::AddTrophy(int added, bool postEvent) {
  // Added up in 64 bits, so that the sum can't overflow before Holdable brings it back into range.
  Progress().trophy = Holdable(int64_t(Progress().trophy) + added);
  // The cached record is out of date now, and the next GetDataAsync should ask for a new one.
  CacheHelper::RemoveDataAsync(CacheHelper::CacheBattlePassPlayer);
  TellChange();
  if (postEvent) EventDispatcher::PostEvent(EventID::UpdateBattlePassTrophy, this);
}

void BattlePassManager::AddQuestPoints(int points) {
  AddTrophy(points, false);  // the home screen shows how they fly in
  CoreAnalytic::SafeLogEvent(
      false, EventName::battle_pass_status,
      {{EventParam::total_medals, GetTrophy()}, {EventParam::battle_pass_level, GetCurrentMilestoneIndex() + 1}});
}

// ---- levels and season

int BattlePassManager::GetCurrentMilestoneIndex(int trophy) const {
  // -1 stands for the player's own trophies.
  if (trophy == -1) trophy = GetTrophy();
  // The first level that is still out of reach follows the current one. With levels at 0, 100 and
  // 250, 120 trophies stop at index 2 and give 1. Fewer than the first level needs give -1, and
  // enough for all give the last index. The amounts have to rise from level to level for this.
  const auto next = std::ranges::find_if(Levels(), [&](const auto& level) { return trophy < level.amountTrophy; });
  return int(next - Levels().begin()) - 1;
}

int BattlePassManager::GetSeasonId() const { return SeasonNow(); }
std::string BattlePassManager::GetSeasonName() const {
  return Localized(Season() ? Season()->name : "FEATURE_BattlePass");
}
DateTime BattlePassManager::GetEndTime() const { return Season() ? Season()->endedAt : DateTime(); }
bool BattlePassManager::IsSeasonOn() const { return WorldTimeAPI::GetCurrentUtcDateTime() < GetEndTime(); }

// ---- rewards

bool BattlePassManager::CanClaim(int level, bool isFree) const {
  const auto found = std::ranges::find(Levels(), level, &BattlePassMilestoneData::level);
  return IsSeasonOn() && found != Levels().end() && found->IsPass() && !found->RewardOf(isFree).hasClaimed &&
         (isFree || HasBattlePassPremium());
}

bool BattlePassManager::IsAnyUnclaimedRewards() {
  // Without an instance there is nothing to claim, so it can be asked at any time.
  return instance && std::ranges::any_of(instance->Levels(), [](const BattlePassMilestoneData& milestone) {
           return instance->CanClaim(milestone.level, true) || instance->CanClaim(milestone.level, false);
         });
}

Task<std::optional<std::vector<GameResource>>> BattlePassManager::ClaimReward(int level, bool isFree) {
  if (!CanClaim(level, isFree)) co_return std::nullopt;
  // Remembered from before the payment, since another season may have begun by the time the claim
  // is marked.
  const int season = SeasonNow();
  const std::string name = BattlePassParticipantDto::NameOf(season, level, isFree);
  // CanClaim has made sure that the level exists, so the search can't miss. The reward is copied
  // because MarkClaimed rebuilds the levels, which would leave a reference dangling.
  const GameResource reward =
      std::ranges::find(Levels(), level, &BattlePassMilestoneData::level)->RewardOf(isFree).reward;
  // Answers false if the season has changed or the reward was claimed in the meantime.
  auto take = [=, this] { return season == SeasonNow() && MarkClaimed(level, isFree); };
  auto rewards = co_await PayClaim({name, {reward}, "battle_pass_scene", "battle_pass_milestone", take, name});
  if (!rewards) co_return std::nullopt;
  QovApp::Instance().SyncChangedData();
  CoreAnalytic::SafeLogEvent(false, EventName::battle_pass_rewards_claim,
                             {{EventParam::battle_pass_level, level}, {EventParam::is_premium, !isFree}});
  co_return rewards;
}

bool BattlePassManager::MarkClaimed(int level, bool isFree) {
  // Checked again, as the first check in ClaimReward was made before the payment started.
  if (!CanClaim(level, isFree)) return false;
  QovApp::Instance().battlePassService.ClaimClaimedAdventureProgressionLevels({level}, isFree).Forget();
  CacheHelper::RemoveDataAsync(CacheHelper::CacheBattlePassPlayer);
  // No flag is set by hand: the rebuild takes them from the kept record and the gains known by
  // name.
  UpdateBattlePassData();
  TellChange();
  return true;
}

std::vector<GameResource> BattlePassManager::GetListPremiumRewards() const {
  std::vector<GameResource> rewards;
  for (const BattlePassMilestoneData& level : Levels()) {
    const GameResource& reward = level.premium.reward;
    // Pieces of gear stay separate entries, while other rewards are handed to MergeReward to be
    // combined.
    reward.itemCategory == ItemCategory::Gear ? rewards.push_back(reward) : MergeReward(rewards, reward);
  }
  return rewards;
}

// ---- what is sold

bool BattlePassManager::HasBattlePassPremium() const { return Kept() && Kept()->isPremiumActived; }

void BattlePassManager::SetHasBattlePass() {
  Progress().isPremiumActived = true;
  TellChange();
}

GameResource BattlePassManager::GetUnlockMilestoneResource(int numLevel) const {
  if (Levels().empty()) return {};
  // The price is that of the last level reached, times the number wanted: at 50 each, three levels
  // cost 150. Before the first level is reached, the first one's price counts.
  return GetMilestoneData(std::max(GetCurrentMilestoneIndex(), 0)).unlockPrice * numLevel;
}

void BattlePassManager::UnlockMilestone(int numLevel, const GameResource& price) {
  // From index 2, buying three of ten levels ends at index 5; from index 8 it stops at 9, the
  // last. Each level gained is noted by name with its share of the price, so 150 for three is
  // noted as -50 each. UpdateBattlePassData finds the levels again by these names.
  const int before = GetCurrentMilestoneIndex(), last = std::min(before + numLevel, GetNumMilestone() - 1);
  for (int index = before + 1; index <= last; ++index)
    Qov::NamedGains::Note(*QovApp::Instance().profile, NameOfBoughtLevel(GetMilestoneData(index).level), price.id,
                          -price.amount / numLevel);
  // Without any levels the last index is -1, and there is nothing to raise.
  if (last >= 0) SetTrophy(GetMilestoneData(last).amountTrophy);
}

// The count of all levels is at least as many as can be left, and UnlockMilestone stops at the
// last one.
void BattlePassManager::UnlockAllMilestones() { UnlockMilestone(GetNumMilestone()); }

void BattlePassManager::OnPackGranted(const std::string& productId) {
  // The screen may not be open when a purchase is granted. What was bought takes effect either
  // way, and only the display depends on it.
  const Ref<BattlePassUIManager>& screen = BattlePassUIManager::instance;
  if (productId == ShopDataManager::premiumPass) {
    SetHasBattlePass();
    if (screen) screen->OnPurchasePremiumSuccess();
  } else if (productId == ShopDataManager::allPassLevels) {
    UnlockAllMilestones();
    // Raising the trophies through SetTrophy posts only LoadNotify, so this event is sent
    // separately.
    EventDispatcher::PostEvent(EventID::UpdateBattlePassTrophy, this);
    if (screen) screen->OnUnlockAllMilestone();
  }
}

}  // namespace Varnholt
