/*
 * Checks how rewards are turned into things that can be paid out, what handling them does to the
 * player, and what chests and random shards give. The first case plays one game from top to
 * bottom, so its later checks build on what the earlier ones left. The second compares draws
 * before and after a hero joins, and the third needs no game: it hands chests built here straight
 * to the static functions.
 */
#include "game/economy/chest_data_manager.h"

#include <doctest/doctest.h>

#include "engine/random/random.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/asset_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/gear/gear_manager.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

TEST_CASE("rewards become what can be paid, and shards a hero") {
  Testbed game("--player regular --size 54x96");
  // The 30 shards set here are the price of a hero, on which the shard checks at the end of the
  // case rest.
  game.Do("remote-value amountShardUnlockHero 30\nwait Heroes 60\npush remote-values\npass 1");
  ChestDataManager& chests = *ChestDataManager::Instance();
  auto some = [](CurrencyType type, int amount) { return GameResource{ItemCategory::Currency, int(type), amount}; };
  // The task needs frames to finish, so the game runs on for up to 10 of its seconds before the
  // result is taken.
  auto ready = [&](std::vector<GameResource> rewards, bool concat = true) {
    auto task = chests.PreprocessListReward(std::move(rewards), concat);
    REQUIRE(game.RunUntil([&] { return task.IsDone(); }, 10));
    return task.await_resume().rewards;
  };
  auto told = [](const std::vector<GameResource>& rewards) {
    std::string all;
    for (const GameResource& reward : rewards)
      all += std::to_string(reward.id) + ":" + std::to_string(reward.amount) + " ";
    return all;
  };
  using enum CurrencyType;

  // The two lots of Coin become one of 200, the Wood of amount 0 drops out, and Coin comes out
  // ahead of the Gem that was given first.
  CHECK(told(ready({some(Gem, 1), some(Coin, 100), some(Wood, 0), some(Coin, 100)})) == "1:200 2:1 ");
  // Without `concat` equal kinds stay apart.
  CHECK(told(ready({some(Coin, 100), some(Coin, 50)}, false)) == "1:100 1:50 ");

  std::string kinds;
  int sum = 0;
  // The three random kinds ask for 80 + 40 + 80 pieces. What is drawn has to add up to the same
  // 200, with every kind listed once and in order of id.
  for (const GameResource& drawn : ready({some(ScrollSmith, 80), some(RandomShard, 40), some(ShardGear, 80)}))
    kinds += std::to_string(drawn.id) + " ", sum += drawn.amount;
  CHECK(kinds == "10001 10002 20001 20002 20003 20004 30001 30002 30003 30004 ");
  CHECK(sum == 200);

  // A reference into the game's own table, so the change holds for the rest of this game.
  ChestItemDropRate& chest = ServiceContainer::instance->chestItemDropRateConfig->dataChestDropItem.at(0);
  chest.mainDropItems = {{some(Coin, 0), 100, 7, 7}, {some(Gem, 0), 0, 1, 1}};
  // Two chests of 7 Coin and the single one make 15; the Gem, at rate 0, stays away.
  CHECK(told(ready({{ItemCategory::Chest, chest.id, 2}, some(Coin, 1)})) == "1:15 ");

  const std::vector<GameResource> boxed = ready({{ItemCategory::Gacha, 1, 3}});
  CHECK(boxed.size() == 3);
  const size_t gearBefore = Qov::QovApp::Instance().profile->gears.size();
  // The same boxes are handed over twice, yet only three pieces of gear may arrive.
  for (int twice = 0; twice < 2; ++twice) chests.HandleRewards(boxed, "", "");
  CHECK(Qov::QovApp::Instance().profile->gears.size() == gearBefore + 3);

  game.Do("mood network away");
  CHECK(chests.PreprocessListReward({{ItemCategory::Gear, 11, 1}}).IsDone());  // that it can't be had is known at once
  game.Do("mood network works");

  GearManager& gear = *GearManager::Instance();
  // Shared pointers keep both pieces alive while the list they came from changes.
  const std::shared_ptr<GearData> best = gear.GetAllItemGear().back(), worst = gear.GetAllItemGear().front();
  // Frees the slot if something is worn there, so that the next check meets an empty one.
  if (const auto worn = gear.GetGearInSlot(best->gearType, 2)) gear.UnEquipGear(worn->uniqueID);
  CHECK(gear.EquipGear(best->uniqueID, best->gearType, 2));
  CHECK(gear.LevelUpGear(4, {some(Coin, 100)}, best, "", ""));
  CHECK(gear.RarityUpGear({some(Coin, 100)}, best, "", ""));
  gear.UnEquipGear(worst->uniqueID);
  CHECK(gear.RemoveGear(worst, "", ""));
  game.Do("audit");

  // 29 shards are one too few. With 11 more there are 40, of which the hero costs 30, and the last
  // 30 bring the remaining 10 back to the 40 that the wallet is asked for below.
  chests.HandleRewards({some(ShardAriel, 29)}, "", "");
  CHECK(!HeroCollectionManager::Instance()->IsUnlockedHero(3));
  for (int amount : {11, 30}) chests.HandleRewards({some(ShardAriel, amount)}, "", "");
  CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(3));
  CHECK(RewardManager::Instance()->CheckUnlockHero());
  chests.HandleRewards({{ItemCategory::Character, 3, 1}}, "", "");
  chests.HandleRewards({some(CurrencyType(10'077), 40)}, "", "");  // of a hero who is yet to come
  // Neither a second copy of hero 3 nor 40 shards of an unknown one adds a hero, though 40 is more
  // than the price.
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 3);
  game.Do("wallet ShardAriel 40\naudit");
}

TEST_CASE("a hero who joins on one phone changes nothing in what chance gives the others for a name") {
  Testbed game("--player regular --size 54x96");
  game.Do("wait Heroes 60");
  // `present` isn't used again but has to live during the roll: it names the gain, and the same
  // day has the same name before and after the hero joins.
  auto roll = [](int day) {
    const Qov::GainFor present("present " + std::to_string(day));
    const GameResource some{ItemCategory::Currency, int(CurrencyType::RandomShard), 5};
    std::map<int, int> shards;
    for (const GameResource& drawn : ChestDataManager::RollListReward({some}).rewards) shards[drawn.id] = drawn.amount;
    return shards;
  };
  constexpr int days = 50, joined = 3;
  // 50 days of 5 shards make 250 draws, so a third is about 83, and the limits at the end leave
  // room on both sides.
  std::vector<std::map<int, int>> before;
  for (int day = 0; day < days; ++day) before.push_back(roll(day));
  HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, joined, 1}});
  int ofJoined = 0;
  // A draw may move to the new hero but not between the others. Three and two may become two and
  // two with one for the newcomer, but not one and three. A shard that wasn't drawn on that day
  // before counts as 0, so its turning up fails as well.
  for (int day = 0; day < days; ++day)
    for (const auto& [shard, amount] : roll(day))
      if (shard == FragmentIdGenerator::GetFragmentId(joined))
        ofJoined += amount;
      else
        CHECK(amount <= before[size_t(day)][shard]);
  CHECK(ofJoined > 50);  // a third of all
  CHECK(ofJoined < 120);
}

TEST_CASE("a chest gives its main items for certain, and as many extras as it draws, of so many kinds") {
  // No testbed runs here to set the seed.
  SeedRandom(1);
  auto drop = [](CurrencyType type, float rate, int amount) {
    return ItemDropRate{{ItemCategory::Currency, int(type)}, rate, amount, amount};
  };
  ChestItemDropRate chest;
  chest.mainDropItems = {drop(CurrencyType::Coin, 100, 3), drop(CurrencyType::Gem, 0, 1)};
  // All the weight lies on the last of six entries, which stands for six extras a chest, so two
  // chests give 12.
  chest.noBonusDropRates = {0, 0, 0, 0, 0, 1};
  chest.avaiableBonusDropItems = {drop(CurrencyType::Coin, 1, 10), drop(CurrencyType::Soul, 1, 10)};
  // -1 sets no limit. With 1, the Coin that comes for certain already takes the only kind, so the
  // extras have to be Coin too.
  for (int limit : {-1, 1}) {
    int extras = 0;
    for (const GameResource& item : ChestDataManager::RandomChest({chest, chest}, limit)) {
      CHECK(item.id != int(CurrencyType::Gem));
      CHECK((limit == -1 || item.id == int(CurrencyType::Coin)));
      // Extras come in tens and the main Coin in threes, so the division drops the main part: 126
      // Coin are 12 extras and the 6 of two chests.
      extras += item.amount / 10;
    }
    CHECK(extras == 12);
  }
  for (ChestType box : {ChestType::Silver, ChestType::Obsidian}) {
    const GameGachaRateDto& rates = *ChestDataManager::GetGachaRate(box);
    CHECK(rates.commonRate + rates.rareRate + rates.epicRate + rates.legendaryRate == 100);
  }
}
