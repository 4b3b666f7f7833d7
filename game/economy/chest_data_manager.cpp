/*
 * Turns a list of rewards into things that can be paid, then pays them. RewardPreparation sorts
 * the list: random currencies are drawn, chests opened and owned heroes turned into shards on the
 * spot, while gacha boxes and unmade gear wait in lists of their own for the backend.
 * HandleRewards then hands what is ready to the managers of currency, heroes and gear. The name of
 * the gain, where there is one, matters to both halves: draws are seeded with it, and gear is
 * noted under it.
 */
#include "game/economy/chest_data_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/format/number.h"
#include "engine/random/same_chance.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/analytics/resource_report.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/helpers/random_helper.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/profile/shop_records.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

using namespace FragmentIdGenerator;
using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr int shardsForOwnedHero = 30;
constexpr int mostGears = 1000;  // that the backend makes at once

bool IsRandom(const GameResource& reward) {
  if (reward.itemCategory != ItemCategory::Currency) return false;
  const auto type = CurrencyType(reward.id);
  return type == CurrencyType::RandomShard || type == CurrencyType::ShardGear || type == CurrencyType::ScrollSmith;
}

/// Those of a higher id would be another currency.
bool HasShards(int heroId) { return heroId < int(CurrencyType::RandomShard); }

bool IsOwnedHero(const GameResource& reward) {
  return reward.itemCategory == ItemCategory::Character && HasShards(reward.id) &&
         HeroCollectionManager::Instance()->IsUnlockedHero(reward.id);
}

/// The currencies for any of which that random one stands.
std::vector<int> ChoicesFor(int randomId) {
  if (randomId != int(CurrencyType::RandomShard)) return {randomId + 3, randomId + 4, randomId + 2, randomId + 1};
  std::vector<int> shards;
  for (const auto& hero : HeroCollectionManager::Instance()->MyHeroes())
    if (HasShards(hero->id)) shards.push_back(GetFragmentId(hero->id));
  if (shards.empty()) LogError("there is no hero for a random shard");
  return shards;
}

/// One list of rewards on its way to being ready.
struct RewardPreparation {
  bool concat = true, showLoading = true;
  std::string player = QovApp::Instance().id;
  const std::string gain = Qov::GainFor::Name();
  ProcessRewardResult result;
  std::vector<GameResource> gears, boxes;  // for the backend

  void Take(const GameResource& reward) {
    // Random ones are currencies too, so they have to be caught before the last branch, which
    // would keep them as they are. What a draw, an owned hero or a chest turns into comes back
    // through here, and may need another turn.
    if (IsRandom(reward)) return Draw(reward);
    if (IsOwnedHero(reward)) return Take({ItemCategory::Currency, GetFragmentId(reward.id), shardsForOwnedHero});
    if (reward.itemCategory == ItemCategory::Chest) {
      // Chests are opened one by one under their number: two of the id 5 for a gain g use the
      // seeds "g 5 0" and "g 5 1".
      for (int i = 0; i < reward.amount; ++i)
        for (const GameResource& inside : OpenChest(reward.id, i)) Take(inside);
    } else if (reward.itemCategory == ItemCategory::Gear) {
      reward.processed ? result.rewards.push_back(reward) : Order(reward);
    } else if (reward.itemCategory == ItemCategory::Gacha) {
      boxes.push_back(reward);
    } else {
      concat ? MergeReward(result.rewards, reward) : result.rewards.push_back(reward);
    }
  }

  /// Each piece has an id of its own, so it is made by itself.
  void Order(GameResource gear) {
    // An amount of 3 becomes 3 entries of amount 1; a negative one becomes none, and one beyond
    // the limit is cut to it.
    const int pieces = std::clamp(std::exchange(gear.amount, 1), 0, mostGears);
    gears.insert(gears.end(), size_t(pieces), gear);
  }

  void Draw(const GameResource& reward) {
    const std::vector<int> choices = ChoicesFor(reward.id);
    if (choices.empty()) return;
    // The numbers go on from what is already counted for this gain: with 4 counted and 2 to draw,
    // the draws are 4 and 5, just as if all had been claimed at once.
    const int64_t before = Qov::NamedGains::Count(*QovApp::Instance().profile, gain, choices);
    for (int i = 0; i < reward.amount; ++i)
      Take({ItemCategory::Currency, Pick(choices, Format("{0} {1}", {reward.id, before + i})), 1});
  }

  /// Each has its own luck, so that one more, whom only this phone knows, changes nothing between the others.
  int Pick(const std::vector<int>& choices, const std::string& draw) const {
    if (gain.empty()) return RandomHelper::SelectRandom(choices);
    // Each choice gets a number seeded by gain, draw and choice, and the highest wins. Seeding
    // anew in every call matters, as max_element may ask for the same choice more than once and
    // has to get the same number.
    return *std::ranges::max_element(choices, {}, [&](int choice) {
      const SameChance chance(Qov::NamedGains::ChanceOf(Format("{0} {1} {2}", {gain, draw, choice})));
      return engineRandom.Double();
    });
  }

  std::vector<GameResource> OpenChest(int id, int number) {
    // Not used by name, but it has to live until the chest is drawn, so that the draw follows its
    // seed.
    const auto chance = Chance(id, number);
    return ChestDataManager::RandomChest(id);
  }

  /// What can be had only once is the same on each phone, in however many parts it is claimed.
  std::unique_ptr<SameChance> Chance(int id, int64_t number) const {
    if (gain.empty()) return nullptr;
    return std::make_unique<SameChance>(Qov::NamedGains::ChanceOf(Format("{0} {1} {2}", {gain, id, number})));
  }

  Task<> OpenBoxes() {
    const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;  // somebody else may play by the end
    while (!boxes.empty() && IsSamePlayer()) {
      // A copy, since the entry is erased before its last use here, and a box found inside this
      // one is appended to the same list.
      const GameResource box = boxes.front();
      Toggle(true);
      const auto opened = co_await QovApp::Instance().shopService.OpenGachaBox(box.id, box.amount);
      Toggle(false);
      // This box and those after it are missing; what earlier boxes held is kept.
      if (!opened) co_return Miss(boxes);
      boxes.erase(boxes.begin());
      profile->SetOpenGachaCount(box.id, opened->openCount);
      for (const GameResource& inside : opened->resources) Take(inside);
    }
  }

  Task<> CreateGears() {
    if (gears.empty() || !IsSamePlayer()) co_return;
    if (Device::GetReachability() == Device::Reachability::None) co_return Miss(gears);  // nobody waits for that
    std::vector<int> models;
    for (const GameResource& gear : gears) models.push_back(gear.id);
    Toggle(true);
    const auto made = co_await QovApp::Instance().shopService.CreateGears(std::move(models));
    Toggle(false);
    if (!made || !IsSamePlayer()) co_return Miss(gears);
    // With a full answer, pieces are matched by their place alone. With a short one the model must
    // agree too: asked for 7, 8, 9 and given 7, 9, the first fits, 8 is missed while `next` stays
    // where it is, and 9 then takes it. That counts on pieces coming in the order asked for.
    const bool isComplete = made->size() >= gears.size();
    auto next = made->begin();
    for (GameResource& gear : gears) {
      if (next == made->end() || (!isComplete && next->gearId != gear.id)) {
        Miss({gear});
        continue;
      }
      gear.gear = std::make_shared<PlayerGearViewModel>(*next++);
      gear.processed = true;
      result.rewards.push_back(gear);
      Qov::ServerLogIngression::EnqueueLog("Update", "GearLimitBreak", "Hero", {{"GearId", gear.gear->id}});
    }
  }

  void Toggle(bool isLoading) const {
    if (showLoading) LoadingFX::ToggleIfThere(isLoading);
  }

  void Miss(const std::vector<GameResource>& rewards) {
    result.isSuccess = false;
    result.missing.insert(result.missing.end(), rewards.begin(), rewards.end());
  }

  bool IsSamePlayer() const { return QovApp::Instance().id == player; }

  // Leaves out what came to nothing and sorts the rest, with equal ones in the order they were
  // taken. The result is moved out, so this has to be the last call on a preparation.
  ProcessRewardResult Finish() {
    std::vector<GameResource>& ready = result.rewards;
    std::erase_if(ready, [](const GameResource& reward) { return reward.amount == 0; });
    std::ranges::stable_sort(ready, {}, [](const GameResource& one) { return std::pair(one.itemCategory, one.id); });
    return std::move(result);
  }
};

}  // namespace

Task<ProcessRewardResult> ChestDataManager::ProcessAndClaimRewards(std::vector<GameResource> rewards,
                                                                   std::string location, std::string eventIc) {
  // Taken before the wait and set again after it, as another name may be current by then.
  // HandleRewards needs it for the note it makes of gear.
  const std::string gain = Qov::GainFor::Name();
  const ProcessRewardResult result = co_await PreprocessListReward(std::move(rewards));
  const Qov::GainFor what(gain);
  if (result.isSuccess) HandleRewards(result.rewards, location, eventIc);
  co_return result;
}

Task<ProcessRewardResult> ChestDataManager::PreprocessListReward(std::vector<GameResource> rewards, bool concat,
                                                                 bool showLoading) {
  RewardPreparation preparation{concat, showLoading};
  for (const GameResource& reward : rewards) preparation.Take(reward);
  // Boxes come before gear: a box may hold gear, which has to be on the list when that is ordered.
  // Boxes inside a box are opened by the same loop.
  co_await preparation.OpenBoxes();
  co_await preparation.CreateGears();
  // Rewards and missing both stay empty then, so that nothing prepared for one player reaches
  // another.
  if (!preparation.IsSamePlayer()) co_return ProcessRewardResult{.isSuccess = false};
  co_return preparation.Finish();
}

ProcessRewardResult ChestDataManager::RollListReward(const std::vector<GameResource>& rewards) {
  RewardPreparation preparation;
  for (const GameResource& reward : rewards) preparation.Take(reward);
  // Boxes stay closed and gear unmade here, so any of them makes the result a failure; what was
  // drawn is ready all the same.
  for (const auto& made : {preparation.boxes, preparation.gears})
    if (!made.empty()) preparation.Miss(made);
  return preparation.Finish();
}

Task<ProcessRewardResult> ChestDataManager::PreprocessListReward(std::shared_ptr<ShopPackData> pack) {
  ProcessRewardResult result = co_await PreprocessListReward(pack->listReward);
  // Set even after a failure, and then it holds just the part that was ready.
  pack->claimedReward = result.rewards;
  co_return result;
}

void ChestDataManager::ShowNetworkErrorMessage() {
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("NOTIF_CHECK_NETWORK"))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
}

// ---- paying

void ChestDataManager::HandleRewards(const std::vector<GameResource>& rewards, const std::string& location,
                                     const std::string& eventIc) {
  ++runsUnderWay;
  // Caught one by one, so that a reward that throws doesn't keep the later ones from being paid.
  for (const GameResource& reward : rewards) try {
      HandleReward(reward, location, eventIc);
    } catch (...) {
      LogError("while paying " + reward.ToString(), std::current_exception());
    }
  --runsUnderWay;
  QovApp::Instance().SyncChangedData();
}

// Chests and gacha boxes match no branch and have no effect here, so they have to go through the
// preparation first.
void ChestDataManager::HandleReward(const GameResource& reward, const std::string& location,
                                    const std::string& eventIc) {
  Log("Handle Reward: " + ToJson(reward));
  if (reward.itemCategory == ItemCategory::Currency) {
    CurrencyManager::Instance()->AddListCurrency({reward}, location, eventIc);
    if (const int hero = GetHeroId(reward.id)) UnlockHeroByShards(hero, location, eventIc);
  } else if (reward.itemCategory == ItemCategory::Character) {
    // The preparation turns owned heroes into shards, but this one may have been unlocked since,
    // or stand in the list twice.
    if (HeroCollectionManager::Instance()->IsUnlockedHero(reward.id)) return;
    HeroCollectionManager::Instance()->AddHero({reward});
    GameEventManager::Raise(&GameEventManager::onHeroListUpdate);
    QovApp::Instance().SyncChangedData(ProfileSyncTag::Heroes);
  } else if (reward.itemCategory == ItemCategory::Gear) {
    if (!reward.gear) return LogError("gear " + std::to_string(reward.id) + " was never made");
    GearManager::Instance()->AddGear(*reward.gear, location, eventIc);
    Qov::NamedGains::NoteGear(*QovApp::Instance().profile, Qov::GainFor::Name(), reward.gear->id);
    QovApp::Instance().MarkProfileChange(ProfileSyncTag::Assets, true);  // with the names
    QovApp::Instance().SyncChangedData(ProfileSyncTag::Heroes);
  }
}

// Tried whenever shards of a hero are paid. Taking the price is itself the test: if RemoveCurrency
// refuses, nothing below happens. HandleReward is then entered again for the hero, which as a
// character doesn't lead back here.
void ChestDataManager::UnlockHeroByShards(int heroId, const std::string& location, const std::string& eventIc) {
  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  if (heroes.IsUnlockedHero(heroId) || heroes.IsFakeHero(heroId)) return;
  const std::string event = eventIc + "_unlock_hero";
  const int price = Qov::RemoteConfigSDK::Values().amountShardUnlockHero;
  // Until the end of this method the gain is called "unlock 12" for the hero 12, in place of the
  // one that brought the shards.
  const Qov::GainFor hero("unlock " + std::to_string(heroId));
  if (!CurrencyManager::Instance()->RemoveCurrency(CurrencyType(GetFragmentId(heroId)), price, location, event)) return;
  HandleReward({ItemCategory::Character, heroId, 1}, location, event);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Heroes, true);
  if (RewardManager::Exists()) RewardManager::Instance()->StoreUnlockHero(heroId);
  CoreAnalytic::SafeLogEvent(
      false, EventName::unlock_hero,
      {{EventParam::income_location, location}, {EventParam::income_event, eventIc}, {EventParam::hero_id, heroId}});
  ReportResourceIncome("character", heroId, location, eventIc);
}

}  // namespace Varnholt
