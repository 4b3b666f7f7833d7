/*
 * Checks both answers of GetCompleteReward: the configured resources for false, and a gear taken
 * from the player's own for true. The second answer depends on the GearManager, which must first
 * get its gear tables and then the profile. Until both are there, the list is empty.
 */
#include "game/data/tables/tutorial_game_reward_config.h"

#include "game/data/profile/user_profile.h"
#include "game/gear/gear_manager.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("the tutorial pays copies, and shows the gear that the player began with") {
  TestLoop loop;
  auto* gears = NewNode("gears")->Add<GearManager>();
  auto* config = NewAsset<TutorialGameRewardConfig>();
  config->completePvpRewards = {{.id = 1, .amount = 800}};
  std::vector<GameResource> raid = config->GetCompleteReward(false);
  // Changing the returned list must leave the table at 800, or one payout would alter later ones.
  raid.at(0).amount = 0;
  CHECK(config->completePvpRewards[0].amount == 800);
  CHECK(config->GetCompleteReward(true).empty());  // nothing owned yet

  GearModel sword{.id = 11};
  gears->SetupConfig({}, {GearBuffModel()}, {sword}, {}, {}, {}, {}, {}, {});
  VnUserProfile profile;
  PlayerGearViewModel owned;
  // The merge rarity Epic1 must come out below as the plain rarity Epic, beside the owned id 5 and
  // the table id 11.
  owned.id = 5, owned.gearId = 11, owned.level = 3, owned.mergeRarity = GearMergeRarity::Epic1,
  owned.iconName = "sword";
  profile.gears = {owned};
  gears->Setup(profile);

  const std::vector<GameResource> first = config->GetCompleteReward(true);
  REQUIRE(first.size() == 1);
  CHECK(first[0].itemCategory == ItemCategory::Gear);
  CHECK(first[0].id == 11);
  CHECK(first[0].processed);
  CHECK(first[0].gear->id == 5);
  CHECK(first[0].gear->level == 3);
  CHECK(first[0].gear->rarity == GameRarity::Epic);
  CHECK(first[0].gear->iconName == "sword");
}
