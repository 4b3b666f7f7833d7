/*
 * Measures how long the game is held up when a hundred mixed rewards are claimed at once by a
 * player who already owns a lot. RichPlayer builds that player without a sign-in: managers first,
 * then tables, then the profile that the managers are set up from. Each sample claims a batch from
 * HundredRewards and runs a few frames, and a new batch is made for the next.
 */
#include <unistd.h>

#include <filesystem>

#include "engine/assets/text_asset.h"
#include "engine/files/files.h"
#include "engine/loop/loop.h"
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/startup/data_loader.h"
#include "tests/bench/bench.h"
#include "tests/data/profile/big_profile.h"

using namespace Varnholt;

/// Somebody with 1,000 gears, all managers, and no screen.
class RichPlayer {
public:
  RichPlayer() {
    Files::SetPersistent("/tmp/rewards_bench_" + std::to_string(getpid()));
    Time::SetFixedFrame(0.3f);
    Copy(GetAsset<Node>("core/managers"));
    for (const char* table : {"characters", "generals", "gears", "chests"})
      DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);
    app.id = "1";
    app.profile = std::make_shared<VnUserProfile>(BigProfile());
    for (PlayerGearViewModel& gear : app.profile->gears) gear.gearId = 11;
    app.isLoggedIn = true;
    CurrencyManager::Instance()->Setup(*app.profile);
    GearManager::Instance()->Setup(*app.profile);
    for (int id : {1, 2, 3})
      HeroCollectionManager::Instance()->unlockedHeroCollectionData->listHero->push_back(
          HeroCollectionManager::Instance()->GenerateHeroData(id));
  }
  ~RichPlayer() { std::filesystem::remove_all(Files::Persistent()); }
  Qov::QovApp& app = Qov::QovApp::Instance();
};

/// As the backend has made them.
static std::vector<GameResource> HundredRewards(int& gearsMade) {
  std::vector<GameResource> rewards;
  for (int i = 0; i < 25; ++i) {
    auto gear = std::make_shared<PlayerGearViewModel>();
    // The count lives with the caller, so ids run on from batch to batch: 1 to 25, then 26 to 50.
    gear->id = ++gearsMade, gear->gearId = 11, gear->level = 1;
    // Braces evaluate from left to right, so gearId is read before the pointer is moved away.
    rewards.push_back({ItemCategory::Gear, gear->gearId, 1, std::nullopt, std::move(gear), true});
  }
  // 25 gears, 6 currencies of 10 rewards each and 15 chests make the hundred.
  for (CurrencyType type : {CurrencyType::Coin, CurrencyType::Gem, CurrencyType::Soul, CurrencyType::RandomShard,
                            CurrencyType::ShardGear, CurrencyType::ScrollSmith})
    for (int i = 0; i < 10; ++i) rewards.push_back({ItemCategory::Currency, int(type), 20});
  for (int i = 0; i < 15; ++i) rewards.push_back({ItemCategory::Chest, 1, 1});
  return rewards;
}

/// How long the game stands still for a hundred rewards: drawn, opened and paid inside the call, and written in one of
/// the frames after it.
BENCH(rewards_100_ms) {
  RichPlayer player;
  int gearsMade = 0;
  std::vector<GameResource> rewards = HundredRewards(gearsMade);
  auto pay = [&] {
    const auto task = ChestDataManager::Instance()->ProcessAndClaimRewards(rewards, "", "");
    // A claim that is still waiting here would leave part of its work out of the measured time.
    if (!task.IsDone()) throw std::logic_error("somebody was waited for");
    // Five frames of 0.3 seconds let 1.5 seconds of game time pass, enough for the save to come
    // due.
    for (int i = 0; i < 5; ++i) RunFrame();
  };
  return Bench::MedianMs(20, pay, [&] {
    Files::FinishBackground();
    // The gears are shared pointers, so an old batch would hand in the same objects again.
    rewards = HundredRewards(gearsMade);
  });
}
