/*
 * Pays out named claims, one at a time for each name, and then shows what came. PayClaim turns
 * away a name already in the shared set `underWay`; PayHeld enters it there, waits for the roll,
 * calls `take` and hands out the rewards. Showing is a separate step: ShowClaimed waits until
 * RewardManager has no panel open or loading, then passes the list on.
 */
#include "game/economy/reward_claim.h"

#include <set>

#include "engine/ui/rectangle.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/kept_rolls.h"
#include "game/economy/reward_manager.h"

namespace Varnholt {

namespace {

std::set<std::string> underWay;

std::string KeyOf(const std::string& name) { return Qov::QovApp::Instance().id + "/" + name; }

struct HeldClaim {
  // The key is stored, not built again on release, so exactly what was inserted is erased even if
  // the app's id changes during the wait.
  explicit HeldClaim(const std::string& name) : key(KeyOf(name)) { underWay.insert(key); }
  ~HeldClaim() { underWay.erase(key); }
  const std::string key;
};

/// Whoever is new steps before the player when the list of rewards shows.
void PayAndPresent(const std::vector<GameResource>& rewards, const RewardClaim& claim) {
  // Gathered before HandleRewards, since heroes who have been granted would no longer count as
  // new.
  std::vector<int> newHeroes;
  for (const GameResource& reward : rewards)
    if (reward.itemCategory == ItemCategory::Character && !HeroCollectionManager::Instance()->IsUnlockedHero(reward.id))
      newHeroes.push_back(reward.id);
  ChestDataManager::Instance()->HandleRewards(rewards, claim.location, claim.event);
  for (int hero : newHeroes) RewardManager::Instance()->StoreUnlockHero(hero);
}

}  // namespace

bool IsBeingClaimed(const std::string& name) { return underWay.contains(KeyOf(name)); }

/// While it lasts nothing there calls for a claim.
static Task<std::optional<std::vector<GameResource>>> PayHeld(RewardClaim claim) {
  const HeldClaim held(claim.name);
  // Posted once the name is held, so a listener that asks IsBeingClaimed gets true.
  EventDispatcher::PostEvent(EventID::LoadNotify);
  std::optional<std::vector<GameResource>> rewards = co_await KeptRolls::Roll(claim.name, claim.rewards, claim.gain);
  const Qov::GainFor gain(claim.gain);
  // From `take` to the payout nothing suspends, so no other routine gets in between marking and
  // paying. A refusal leaves before the Drop, and the roll stays kept.
  if (!rewards || !claim.take()) co_return std::nullopt;
  KeptRolls::Drop(claim.name, KeptRolls::Find(claim.name));
  PayAndPresent(*rewards, claim);
  co_return rewards;
}

Task<std::optional<std::vector<GameResource>>> PayClaim(RewardClaim claim) {
  if (IsBeingClaimed(claim.name)) co_return std::nullopt;
  std::optional<std::vector<GameResource>> rewards = co_await PayHeld(std::move(claim));
  EventDispatcher::PostEvent(EventID::LoadNotify);
  co_return rewards;
}

static Task<> ShowInTurn(std::vector<GameResource> rewards, Ref<Rectangle> from, Callback<> onClosed,
                         std::vector<std::string> features) {
  co_await While([] { return RewardManager::Exists() && RewardManager::Instance()->IsShowing(); });
  // A place that was never given still gets its list; only one that was given and has since gone
  // counts as elsewhere.
  const bool isElsewhere = !from && !from.IsNone();
  if (isElsewhere || !RewardManager::Exists()) co_return onClosed();
  auto closed = [from, onClosed, rewards] {
    onClosed();
    // Tested again here, as the place may go while the list is open.
    if (from && CurrencyEffectManager::Exists()) CurrencyEffectManager::Instance()->ShowEff(rewards, from);
  };
  RewardManager::Instance()->ShowListReward(rewards, false, {RewardManager::Instance(), closed}, false,
                                            std::move(features));
}

void ShowClaimed(const std::vector<GameResource>& rewards, const Ref<Rectangle>& from, Callback<> onClosed,
                 std::vector<std::string> features) {
  ShowInTurn(rewards, from, std::move(onClosed), std::move(features)).Forget();
}

}  // namespace Varnholt
