#include "engine/loop/loop.h"
#include "game/backend/qov_app.h"
#include "game/data/profile/profile_records.h"
#include "game/economy/chest_data_manager.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// A hundred rewards of all kinds for somebody who owns a thousand pieces of gear: drawn, opened, paid, and on the disk.
/// The backend has made the gear before.
BENCH(rewards_100_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 1");
  ChestDataManager& chests = *ChestDataManager::Instance();
  auto made = [&](int count) {
    auto task = chests.PreprocessListReward(std::vector<GameResource>(count, {ItemCategory::Gear, 11, 1}));
    game.RunUntil([&] { return task.IsDone(); }, 60);
    return task.await_resume().rewards;
  };
  chests.HandleRewards(made(1000), "", "");

  std::vector<GameResource> rewards;
  auto prepare = [&] {
    rewards = made(25);
    for (CurrencyType type : {CurrencyType::Coin, CurrencyType::Gem, CurrencyType::Soul, CurrencyType::RandomShard,
                              CurrencyType::ShardGear, CurrencyType::ScrollSmith})
      for (int i = 0; i < 10; ++i) rewards.push_back({ItemCategory::Currency, int(type), 20});
    for (int i = 0; i < 15; ++i) rewards.push_back({ItemCategory::Chest, 1, 1});
  };
  prepare();
  return Bench::MedianMs(
      20,
      [&] {
        const auto task = chests.ProcessAndClaimRewards(rewards, "", "");
        if (!task.IsDone()) throw std::logic_error("somebody was waited for");
        Qov::QovApp::Instance().FinishSaves();
      },
      prepare);
}
