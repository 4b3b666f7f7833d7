/*
 * Checks what falls in a battle and what of it is paid out: orbs from monsters, items from
 * destroyed objects and bosses, and chests from raided buildings. Spoils adds the managers that
 * the drop code consults and exposes the battle and map types that decide what may drop. Cases
 * spawn loot through the static functions of RoguelikeSystem, pull it in with FetchAll or leave it
 * lying, then compare the lists of collected things or the rewards made from them.
 */
#include "engine/assets/text_asset.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/loot/chest.h"
#include "game/buildings/base_building.h"
#include "game/data/service_container.h"
#include "game/gear/gear_manager.h"
#include "game/pve/item_drop_in_map.h"
#include "game/pve/pve_manager.h"
#include "game/roguelike/custom_resource_drop_rate.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"
#include "game/startup/data_loader.h"
#include "tests/battle/test_battle.h"

using namespace Varnholt;

namespace {

/// A battle with the game's own tables of what drops.
struct Spoils : TestBattle {
  // Declared first because members are initialised in order and the ones below add their
  // components to this node.
  Node* managers = NewNode("Managers");
  ServiceContainer& tables = *managers->Add<ServiceContainer>();
  GearManager& gear = *managers->Add<GearManager>();
  RelicRootData& relics = managers->Add<RelicDatabase>()->rootData;
  CampaignMapType& mapType = managers->Add<PVEManager>()->currentMapType;
  RoguelikeSystem& system = *RoguelikeSystem::instance;

  void Load(std::initializer_list<const char*> names) {
    for (const char* name : names) DataLoader::HandleConfig(name, GetAsset<TextAsset>(name).text);
  }
  size_t OrbsAfterDeaths(int deaths) {
    while (deaths-- > 0) RoguelikeSystem::CheckSpawnItemOnDead({});
    // Counts all orbs lying in the map, not just the new ones, so an unchanged number means that
    // nothing dropped.
    return system.listOrbInMap.size();
  }
  void FetchAll() {
    for (auto* loot : FindAll<FlyingLoot>()) loot->FollowEndGame(*managers);
    Pass(1);
  }
};

// The amount may be 1 or 2, while `rate` is the entry's weight in the draw.
DropRateItem Candidate(ItemCategory category, int id, int rate, GameRarity rarity = GameRarity::Common) {
  DropRateItem one;
  one.item = {category, id};
  one.rate = rate, one.minAmount = 1, one.maxAmount = 2, one.rarity = rarity;
  return one;
}

}  // namespace

TEST_CASE("each kind of orb drops once in half a minute, and none refreshes ultimates that nobody has") {
  Spoils game;
  using enum ResourceType;
  game.managers->Add<CustomResourceDropRate>()->dictResourceWeight = {
      {NOTHING, 5}, {SHIELD, 1}, {MAGNET, 0}, {HP, 1}, {REFRESH, 1}};
  // The two are one shield and one heart. The magnet weighs nothing, and the refresh is held back
  // as long as no ultimate is unlocked.
  CHECK(game.OrbsAfterDeaths(100) == 2);
  game.Pass(29);
  CHECK(game.OrbsAfterDeaths(100) == 2);
  game.Pass(2);
  HeroUtilSkillActionPanel::UnlockUltimate(1);
  // After 31 seconds shield and heart may drop again, and the unlocked ultimate lets a refresh
  // through: 2 + 3.
  CHECK(game.OrbsAfterDeaths(100) == 5);
}

TEST_CASE("monsters leave such orbs on every kind of map, but not in raids") {
  for (int type = 0; type <= int(CampaignMapType::Escort); ++type) {
    CAPTURE(type);
    // Built anew for each map type, so orbs of the previous type can't satisfy the check.
    Spoils game;
    game.mapType = CampaignMapType(type);
    game.battle->battleMode = BattleMode::Pvp;
    CHECK(game.OrbsAfterDeaths(500) == 0);
    game.battle->battleMode = BattleMode::Campaign;
    CHECK(game.OrbsAfterDeaths(500) > 0);
  }
}

TEST_CASE("the relic's weight is spread evenly over the gear of a table") {
  Spoils game;
  // Half of the gear's weight of 40 is 20, shared as 10 for each piece. The weights become 20, 40
  // and 60, with edges at 20 and 60 of 120. Sharing in proportion would move the first edge to 15,
  // and a draw of 19 would then give the second piece.
  game.relics.bonusGearDropRateInCampaign = 0.5f;
  const std::vector items = {Candidate(ItemCategory::Gear, 1, 10), Candidate(ItemCategory::Gear, 2, 30),
                             Candidate(ItemCategory::Currency, 3, 60)};
  for (auto [of120, id] : {std::pair{19, 1}, {21, 2}, {59, 2}, {61, 3}, {119, 3}}) {
    ScriptRandom(RandomKind::Engine, {of120 / 120.0});
    CHECK(RoguelikeSystem::GetRandomDropItemByRate(items)->item.id == id);
  }
  CHECK(!RoguelikeSystem::GetRandomDropItemByRate({}));
}

TEST_CASE("each entry of a table drops once at most, and a chest of gear as a piece of its rarity") {
  Spoils game;
  game.Load({"gears", "game_assets"});
  game.tables.dataDropRateItemOnObjectDestroyed->dropRateItemInLevel = {
      {1,
       9,
       9,
       {Candidate(ItemCategory::Gear, int(CurrencyType::ChestGearHelmet), 1, GameRarity::Epic),
        Candidate(ItemCategory::Gear, int(CurrencyType::ChestGearBoots), 1, GameRarity::Mythic),  // there are none
        Candidate(ItemCategory::Currency, int(CurrencyType::Gem), 0)}}};
  game.mapType = CampaignMapType::Survival;
  // On a Survival map the same call that pays below must leave nothing.
  RoguelikeSystem::SpawnItemOnDestroy(1, {});
  CHECK(!Find<ItemDropInMap>());

  game.mapType = CampaignMapType::Camp;
  RoguelikeSystem::SpawnItemOnDestroy(1, {});
  game.FetchAll();
  std::vector<GameResource> rewards;
  game.system.CollectAllRewards(rewards);
  REQUIRE(rewards.size() == 2);
  const auto piece = std::ranges::find(rewards, ItemCategory::Gear, &GameResource::itemCategory);
  REQUIRE(piece != rewards.end());
  // The reward carries the id of a real gear model in place of the chest's currency id, and is a
  // single piece although the entry allows two.
  CHECK(game.gear.GetModelInitialRarity(piece->id) == GameRarity::Epic);
  CHECK(piece->amount == 1);
}

TEST_CASE("bosses drop items only on their own maps") {
  Spoils game;
  game.Load({"gears", "game_assets", "game_drop_config"});
  // Both passes share one game and its list of collected items, so the map without drops has to
  // come first.
  for (CampaignMapType type : {CampaignMapType::Explorer, CampaignMapType::Boss}) {
    game.mapType = type;
    for (int boss = 0; boss < 5; ++boss) RoguelikeSystem::SpawnItemOnBossDie(9, 1, {});
    game.FetchAll();
    CHECK(game.system.listItemCollectInMap.empty() == (type != CampaignMapType::Boss));
  }
}

TEST_CASE("a victory pays what never reached a hero, too; a defeat doesn't") {
  Spoils game;  // nobody is there to call it to
  game.tables.dataDropRateItemOnObjectDestroyed->dropRateItemInLevel = {
      {1, 1, 1, {Candidate(ItemCategory::Currency, int(CurrencyType::Gem), 1)}}};
  RoguelikeSystem::SpawnItemOnDestroy(1, {});
  RoguelikeSystem::SpawnOrb(ResourceType::COIN, {}, 7);
  std::vector<GameResource> ofDefeat, ofVictory;
  // Run first on the same loot, this must neither pay what still lies in the map nor use it up for
  // the next call.
  game.system.CollectCurrencyRewards(ofDefeat);
  CHECK(ofDefeat.empty());
  game.system.CollectAllRewards(ofVictory);
  REQUIRE(ofVictory.size() == 2);
  CHECK(ofVictory[0].id == int(CurrencyType::Gem));
  CHECK(ofVictory[1].amount == 7);
}

TEST_CASE("raided buildings leave chests, whose contents add up") {
  Spoils game;
  game.Load({"match_drop_chest_configs", "chests"});
  auto& building = *NewNode("Tower")->Add<BaseBuilding>();
  building.level = 41;
  auto raze = [&](int buildings) {  // every other one has a chest
    while (buildings-- > 0) RoguelikeSystem::SpawnChestOnDestroyTower(building, {});
  };
  raze(20);
  // Outside a raid the same twenty buildings leave no chest.
  CHECK(!Find<Chest>());

  game.battle->battleMode = BattleMode::Pvp;
  raze(20);
  game.FetchAll();
  const size_t collected = game.system.listChestCollected.size();
  CHECK(collected >= 2);
  raze(20);  // the last ones, which end the raid
  // No frame passes after the last buildings fell, so this call itself has to gather the chests
  // still lying or flying.
  game.system.BringLootIn();
  CHECK(game.system.listChestCollected.size() >= collected + 2);
  const std::vector<GameResource> contents = game.system.OpenAllChestInBattle(BattleMode::Pvp);
  CHECK(std::ranges::count(contents, int(CurrencyType::Coin), &GameResource::id) == 1);
  // The two checks on the number of chests guarantee four of them, hence the factor 4. Coins from
  // all chests are merged into one entry.
  CHECK(contents.at(0).amount >= 4 * 6);
  CHECK(contents.size() == 3);  // coins, and extras: souls and wood
}
