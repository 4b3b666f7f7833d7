/*
 * Puts lists of gifts through the chest manager against canned backend replies, and compares what
 * is ready, what is missing and what reaches the player. A gift of gear counts as ready once a
 * reply names a made gear with its GearId, while coins need no reply at all. All steps share one
 * profile and one wallet, so gears and coins add up from step to step and the order of the steps
 * matters.
 */
#include "engine/assets/text_asset.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/startup/data_loader.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

// Writes the id of each reward and, where a made gear hangs on it, that gear's own number: coins
// come out as "1 ", gear 12 made as number 70 as "12=70 ".
std::string Told(const std::vector<GameResource>& rewards) {
  std::string told;
  for (const GameResource& one : rewards)
    told += std::to_string(one.id) + (one.gear ? "=" + std::to_string(one.gear->id) : "") + " ";
  return told;
}

}  // namespace

TEST_CASE_FIXTURE(TestBackend, "what the backend has made is kept, and the rest can be asked for again") {
  app.profile = std::make_shared<VnUserProfile>();
  Node* managers = NewNode("managers");
  ChestDataManager& chests = *managers->Add<ChestDataManager>();
  GearManager& gear = *managers->Add<GearManager>();
  CurrencyManager& wallet = *managers->Add<CurrencyManager>();
  managers->Add<HeroCollectionManager>();
  managers->Add<ServiceContainer>();
  DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
  const int coin = int(CurrencyType::Coin), randomShard = int(CurrencyType::RandomShard);
  const GameResource coins{ItemCategory::Currency, coin, 5}, box{ItemCategory::Gacha, 2, 1};
  const std::vector<GameResource> gifts{{ItemCategory::Gear, 11, 1}, {ItemCategory::Gear, 12, 1}, coins};

  struct Case {
    Reply reply;
    const char *ready, *missing;
  };
  // Coins lead the ready list although the gifts name them last. In the third case the reply has a
  // gear for 12 alone, so 11 stays missing and the claim as a whole fails.
  for (const Case& one :
       {Case{{"{}", 400}, "1 ", "11 12 "}, Case{{R"({"Data": []})"}, "1 ", "11 12 "},
        Case{{R"({"Data": [{"Id": 70, "GearId": 12}]})"}, "1 12=70 ", "11 "},
        Case{{R"({"Data": [{"Id": 70, "GearId": 11}, {"Id": 71, "GearId": 12}]})"}, "1 11=70 12=71 ", ""}}) {
    INFO(one.reply.body);
    answer = [&](const Sent&) { return one.reply; };
    const ProcessRewardResult result = Await(chests.PreprocessListReward(gifts));
    CHECK(Told(result.rewards) == one.ready);
    CHECK(Told(result.missing) == one.missing);
    CHECK(result.isSuccess == result.missing.empty());
    CHECK(Await(chests.ProcessAndClaimRewards(gifts, "", "")).isSuccess == result.isSuccess);
    // A failed claim hands over nothing, not even the coins that were ready. The successful case
    // has to stay last, because 2 and 5 are totals counted from an empty profile.
    CHECK(gear.GetAllItemGear().size() == (result.isSuccess ? 2 : 0));
    CHECK(wallet.GetCurrencyAmount(CurrencyType::Coin) == (result.isSuccess ? 5 : 0));
  }

  // One gift with amount 2 becomes two rewards, each with a gear of its own.
  answer = [](const Sent&) { return Reply{R"({"Data": [{"Id": 72, "GearId": 11}, {"Id": 73, "GearId": 11}]})"}; };
  CHECK(Told(Await(chests.PreprocessListReward({{ItemCategory::Gear, 11, 2}})).rewards) == "11=72 11=73 ");

  answer = [](const Sent&) { return Reply{R"({"Data": [{"Id": 90, "GearId": 11}, {"Id": 91, "GearId": 12}]})"}; };
  Task<ProcessRewardResult> late = chests.ProcessAndClaimRewards(gifts, "", "");
  app.id = "8";  // somebody else has signed in meanwhile
  const ProcessRewardResult nobodys = Await(std::move(late));
  CHECK(!nobodys.isSuccess);
  CHECK(Told(nobodys.rewards) == "");
  CHECK(gear.GetAllItemGear().size() == 2);

  answer = [](const Sent&) { return Reply{"{}", 400}; };
  const ProcessRewardResult closed = Await(chests.PreprocessListReward({box, coins}));
  CHECK(Told(closed.rewards) == "1 ");
  CHECK(Told(closed.missing) == "2 ");

  ExpectError("there is no hero for a random shard");
  ExpectError("there is no chest 4711");
  // A reward that can't be resolved is reported and dropped, and doesn't keep the coins after it
  // from being ready.
  CHECK(Told(Await(chests.PreprocessListReward(
                       {{ItemCategory::Currency, randomShard, 2}, {ItemCategory::Chest, 4711, 1}, coins}))
                 .rewards) == "1 ");

  ExpectError("gear 11 was never made");
  ExpectError("Could not load gear");
  auto unknown = std::make_shared<PlayerGearViewModel>();
  unknown->id = 80, unknown->gearId = 4711;
  // The first gift carries no made gear and the second one that the tables don't know. Both are
  // reported and skipped, and the coins behind them are still paid: 5 + 5 = 10.
  chests.HandleRewards({gifts[0], {ItemCategory::Gear, 4711, 1, std::nullopt, unknown, true}, coins}, "", "");
  CHECK(wallet.GetCurrencyAmount(CurrencyType::Coin) == 10);
  CHECK(app.profile->gears.size() == 2);
  CHECK(!chests.IsHandlingRewards());
}
