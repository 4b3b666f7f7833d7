/*
 * Tells how far the campaign has been played and which levels are claimed, and pays for them.
 * ReadClaimed joins the profile's list with the one kept on this device; the two list getters
 * cache the result, while HasClaimed reads past the cache. PayReward hands PayClaim a step that
 * checks HasClaimed and then calls ClaimReward, which also drops the cached list.
 */
#include "game/progression/adventure/adventure_log_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/files/cache_helper.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/economy/reward_claim.h"
#include "game/progression/adventure/adventure_log_data.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

constexpr int minutesKept = 4;

void AddOnce(std::vector<int>& levels, int level) {
  if (std::ranges::find(levels, level) == levels.end()) levels.push_back(level);
}

/// This device keeps a copy, for a profile that has lost them. Each gets what it lacks.
std::vector<int> ReadClaimed() {
  // With 1 and 2 in the profile and 2 and 3 kept here, the result is 1, 2, 3: the kept list
  // changes and is saved, and as the profile lacks 3, it is sent the joined list.
  QovApp& app = QovApp::Instance();
  std::vector<int>& kept = app.extendPlayerProfile.claimedAdventureLevels;
  const std::vector<int>& levels = app.profileService.GetClaimedAdventureProgressionLevels();
  std::vector<int> claimed;
  for (int level : levels) AddOnce(claimed, level);
  for (int level : kept) AddOnce(claimed, level);
  // The exchange stores the joined list and yields the old one, so the local profile is saved only
  // when something changed.
  if (std::exchange(kept, claimed) != claimed) app.SaveExtendLocalProfile();
  if (std::ranges::any_of(claimed, [&](int level) { return !std::ranges::count(levels, level); })) {
    app.profileService.ClaimClaimedAdventureProgressionLevels(claimed, true).Forget();
    app.MarkProfileChange(Qov::ProfileSyncTag::AdventureLog, true);
  }
  return claimed;
}

Task<std::vector<int>> ReadClaimedAsync() { co_return ReadClaimed(); }

}  // namespace

RpgIndex AdventureLogManager::GetMedal() { return QovApp::Instance().profile->CompleteRpgIndex(); }

// Equality counts: the last completed stage is itself passed.
bool AdventureLogManager::HasPassLevel(const RpgIndex& index) { return GetMedal().CompareTo(index) >= 0; }

Task<std::vector<int>> AdventureLogManager::GetListClaimedAsync() {
  return CacheHelper::TryToGetAsync(CacheHelper::CacheAdventureListClaimed, ReadClaimedAsync,
                                    TimeSpan::FromMinutes(minutesKept));
}

std::vector<int> AdventureLogManager::GetListClaimed() {
  return CacheHelper::TryToGet(CacheHelper::CacheAdventureListClaimed, ReadClaimed, TimeSpan::FromMinutes(minutesKept));
}

// Reads afresh, since a cached list could be minutes old and allow a second claim. Such a read may
// also save and send the lists, as ReadClaimed does.
bool AdventureLogManager::HasClaimed(int level) { return std::ranges::count(ReadClaimed(), level) > 0; }

int AdventureLogManager::LevelWithHero(int heroId) {
  auto isWanted = [heroId](const GameResource& reward) {
    return reward.itemCategory == ItemCategory::Character && (heroId == 0 || reward.id == heroId) &&
           !HeroCollectionManager::Instance()->IsUnlockedHero(reward.id);
  };
  // The first match in the order of the list wins. HasClaimed comes last, so the lists are joined
  // only for levels that pass the cheaper tests.
  for (const AdventureLogLevelData& level : ServiceContainer::instance->adventureLogData->adventureLogLevelData)
    if (std::ranges::any_of(level.listReward, isWanted) && HasPassLevel(level.UnlockIndex()) &&
        !HasClaimed(level.level))
      return level.level;
  return 0;
}

Task<bool> AdventureLogManager::ClaimReward(int level) {
  QovApp& app = QovApp::Instance();
  const bool isClaimed = co_await app.profileService.ClaimClaimedAdventureProgressionLevels({level}, true);
  app.MarkProfileChange(Qov::ProfileSyncTag::AdventureLog, true);
  // Noted here whatever the service answered; the answer only becomes the result.
  AddOnce(app.extendPlayerProfile.claimedAdventureLevels, level);
  CacheHelper::RemoveDataAsync(CacheHelper::CacheAdventureListClaimed);
  co_return isClaimed;
}

// Takes the level by value, because the caller's object may be gone by the time the payment is
// through.
Task<std::optional<std::vector<GameResource>>> AdventureLogManager::PayReward(AdventureLogLevelData level) {
  auto take = [number = level.level] {
    // Checked right before the claim is noted, so a level that is already claimed is turned down
    // here.
    if (HasClaimed(number)) return false;
    ClaimReward(number).Forget();
    return true;
  };
  const std::string name = "adventure_log_" + std::to_string(level.level);
  auto paid = co_await PayClaim({.name = name,
                                 .rewards = level.listReward,
                                 .location = "adventure_log",
                                 .event = "adventure_log",
                                 .take = take,
                                 .gain = name});
  // Without a payment, nothing is logged or synced.
  if (!paid) co_return std::nullopt;
  CoreAnalytic::SafeLogEvent(false, EventName::adventure_log_claimed,
                             {{EventParam::chapter, level.unlockChapter}, {EventParam::stage, level.unlockStage}});
  QovApp::Instance().SyncChangedData();
  co_return paid;
}

}  // namespace Varnholt
