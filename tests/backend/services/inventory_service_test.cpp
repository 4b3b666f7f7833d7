/*
 * Runs currency and gear updates on a test profile and checks their results together with the
 * traces they leave for the uploads: the etag and the sync tags. The currency case resets the
 * balances for each row, while the gear case is one story in which each step needs the state left
 * by the step before.
 */
#include "tests/data/tables/test_campaign.h"

using namespace Qov;

static GameResource Amount(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }
constexpr auto Coin = CurrencyType::Coin, Gem = CurrencyType::Gem;

TEST_CASE("the profile gives what it holds, all of it or nothing") {
  TestLoop loop;
  TestCampaign campaign{1};
  struct Case {
    const char* what;
    std::vector<GameResource> insert, remove;
    bool isDone;
    int coins, gems;
  };
  // Each row starts from 30 coins and 5 gems. Removals of 16 and 15 fit one by one but total 31,
  // so the whole update is refused; likewise the gem in "one too many" must not arrive. In "both
  // ways" coins go 30 + 10 - 5 = 35, and a negative insert takes the gems from 5 to 3.
  const std::vector<Case> cases = {
      {"nothing at all", {}, {}, true, 30, 5},
      {"the last coin", {}, {Amount(Coin, 30)}, true, 0, 5},
      {"one too many", {Amount(Gem, 1)}, {Amount(Gem, 1), Amount(Coin, 31)}, false, 30, 5},
      {"one too many in two parts", {}, {Amount(Coin, 16), Amount(Coin, 15)}, false, 30, 5},
      {"a currency never held", {}, {Amount(CurrencyType::Wood, 1)}, false, 30, 5},
      {"both ways", {Amount(Coin, 10), Amount(Gem, -2)}, {Amount(Coin, 5)}, true, 35, 3},
      {"a chest is nobody's currency", {{ItemCategory::Chest, 1, 9}}, {{ItemCategory::Gear, 1, 9}}, true, 30, 5},
  };
  for (const Case& one : cases) {
    INFO(one.what);
    campaign.Profile().currencies = {{{}, int(Coin), 30}, {{}, int(Gem), 5}};
    campaign.Profile().etag = {};
    CHECK(campaign.app.inventoryService.UpdateInventoryLocal(one.insert, one.remove) == one.isDone);
    CHECK(campaign.Profile().currencies[0].amount == one.coins);
    CHECK(campaign.Profile().currencies[1].amount == one.gems);
    CHECK(campaign.Profile().etag.has_value() == one.isDone);
  }
  campaign.app.inventoryService.UpdateInventoryLocal({Amount(CurrencyType::Wood, 7)}, {});
  CHECK(campaign.Profile().currencies.back().amount == 7);
}

TEST_CASE("gear comes, climbs, changes hands and goes") {
  TestLoop loop;
  TestCampaign campaign{1};
  InventoryService& inventory = campaign.app.inventoryService;
  std::vector<PlayerHeroViewModel>& heroes = campaign.Profile().heroes;
  heroes.resize(2);
  heroes[0].heroId = 1, heroes[1].heroId = 2;
  auto sword = std::make_shared<GearData>();
  sword->uniqueID = 71, sword->id = 3, sword->level = 1, sword->gearType = GearType::Weapon, sword->ownerId = 1;
  // Two upserts in a row: the first may find something to sync, the second must not find it again,
  // so 1 is the most that is expected.
  auto countSyncs = [&] {
    int syncs = 0;
    for (int i = 0; i < 2; ++i) {
      campaign.Profile().etag.reset();
      inventory.SyncUpsert();
      syncs += campaign.Profile().etag.has_value();
    }
    return syncs;
  };

  CHECK(!inventory.UpdateGearLocal({}, {sword}, true));
  CHECK(campaign.app.SyncTags().IsEmpty());
  CHECK(countSyncs() == 1);

  CHECK(inventory.UpdateGearLocal({sword}, {}, true));
  CHECK(campaign.Profile().gears[0].gearId == 3);
  CHECK(heroes[0].weaponGearId == 71);
  CHECK(countSyncs() == 1);

  // The unique id is still 71, so the entry is updated in place, and the weapon moves from the
  // first hero's slot to the second's.
  sword->level = 9, sword->mergeRarity = GearMergeRarity::Epic1, sword->ownerId = 2;
  CHECK(inventory.UpdateGearLocal({sword}, {}, false));
  CHECK(campaign.Profile().gears.size() == 1);
  CHECK(campaign.Profile().gears[0].level == 9);
  CHECK(campaign.Profile().gears[0].rarity == GameRarity::Epic);
  CHECK(!heroes[0].weaponGearId);
  CHECK(heroes[1].weaponGearId == 71);
  CHECK(countSyncs() == 0);

  CHECK(inventory.UpdateGearLocal({}, {sword}, true));
  CHECK(campaign.Profile().gears.empty());
}
