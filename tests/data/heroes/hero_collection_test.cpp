/*
 * Tests the player's heroes from the manager down to the profile: upgrades, new heroes, the team
 * and its power, and skills. Collection sets up the managers, a small table of characters and
 * levels, and a profile. The service works on that profile, the collection loads its records
 * through the service, and the manager answers from the collection. So most tests change something
 * through the manager or the service and then look at both the records and the profile.
 */
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_detail_config.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/gear_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using Qov::QovApp;

namespace {

/// A signed-in player with heroes 2, 5 and 9. Each hero's power is 200 for each level.
struct Collection : DataFolder {
  TestLoop loop;
  std::shared_ptr<VnUserProfile> profile = std::make_shared<VnUserProfile>();
  std::shared_ptr<HeroCollectionDataManagementService> service =
      std::make_shared<HeroCollectionDataManagementService>();
  HeroCollectionManager* manager;

  Collection() {
    Node* managers = NewNode("managers");
    managers->Add<ServiceContainer>();
    managers->Add<GearManager>();
    auto* database = managers->Add<HeroCollectionDB>();
    manager = managers->Add<HeroCollectionManager>();
    // A frame lets the managers start before their tables are filled.
    loop.Frame();

    CacheGameConfigs::Get().rarityHeroLimitUpgradeConfigs.resize(1);
    // Heroes can go up to level 3, the highest one that has stats below.
    CacheGameConfigs::Get().rarityHeroLimitUpgradeConfigs[0].maxLevel = 3;
    Map<int, HeroCollectionDB::Levels> stats;
    for (int id = 1; id <= 9; ++id) {
      GameCharacterConfig& character = CacheGameConfigs::Get().characters.emplace_back();
      character.id = id, character.name = "Hero " + std::to_string(id), character.initialRarity = GameRarity::Rare;
      for (float level : {1, 2, 3})
        stats[id].push_back({.critDmg = 1.5f, .attackPower = 100 * level, .hpPower = 50 * level, .summonPower = 0.7f});
    }
    database->Apply(stats, {}, std::vector(9, MultiArray<CharacterStasConfig>{{{}, {}}}), {}, {});

    QovApp::Instance().profile = profile;
    QovApp::Instance().isLoggedIn = true;
    // The order in the profile differs from the one in the manager, so heroes[0] is hero 5 in the
    // tests.
    for (int id : {5, 2, 9}) Add(id);
    service->Setup(profile->heroes, {profile, &profile->team});
    auto collection = std::make_shared<UnlockedHeroCollectionData>();
    collection->managementService = service;
    collection->LoadLocal();
    manager->SetHeroCollectionData(collection);
  }

  // Puts the hero into the profile alone; the manager learns of it by LoadLocal or ReloadProfile.
  PlayerHeroViewModel& Add(int id) {
    PlayerHeroViewModel& hero = profile->heroes.emplace_back();
    hero.heroId = id, hero.level = hero.star = 1;
    return hero;
  }
};

// The ids stand without anything between them, and "-" is an empty place: "259377" is 2, 5, 9, 3
// and 77.
std::string Ids(const HeroList& heroes) {
  std::string ids;
  for (const auto& hero : heroes) ids += hero ? std::to_string(hero->id) : "-";
  return ids;
}

}  // namespace

TEST_CASE("upgrades go into the profile and put a new record in place of the old one") {
  Collection all;
  CHECK(Ids(all.manager->MyHeroes()) == "259");
  const std::shared_ptr<HeroData> before = all.manager->GetHeroData(5);
  CHECK(before->name == "Hero 5");
  int calls = 0;
  auto count = [&] { ++calls; };
  // Failures count 100 and successes 1, so a single number tells both: 201 is one success and two
  // failures.
  auto fail = [&] { calls += 100; };

  all.manager->LevelUpHero(5, count, fail);
  // Callbacks may be left empty; the level goes up all the same, here from 2 to 3.
  all.manager->LevelUpHero(5, {}, {});
  CHECK(calls == 1);
  all.manager->LevelUpHero(5, count, fail);  // at the highest level
  all.manager->LevelUpHero(3, count, fail);  // not owned
  CHECK(calls == 201);
  // The record fetched earlier is untouched, since an upgrade puts another one in its place.
  CHECK(before->level == 1);
  CHECK(all.manager->GetHeroData(5)->level == 3);
  CHECK(all.profile->heroes[0].level == 3);
  CHECK(QovApp::Instance().SyncTags().Contains(Qov::ProfileSyncTag::Heroes));

  all.profile->heroes[0].LB = GameLimitBreak::LB10;
  all.manager->ReloadProfile(*all.profile);
  CHECK(all.manager->GetHeroData(5)->limitBreak == GameLimitBreak::LB0);  // a reload leaves it
  std::vector<GameLimitBreak> steps;
  auto note = [&](GameLimitBreak old, std::shared_ptr<HeroData> hero) { steps = {old, hero->limitBreak}; };
  all.manager->LimitBreakHero(5, note, fail);
  // The old step is that of the record, LB0, but the new one follows the LB10 in the profile.
  // After LB11 there is none, so the next try fails.
  CHECK(steps == std::vector{GameLimitBreak::LB0, GameLimitBreak::LB11});
  all.manager->LimitBreakHero(5, note, fail);
  CHECK(calls == 301);

  all.manager->EvolveHero(
      5,
      [&](GameRarity old, std::shared_ptr<HeroData> hero) {
        CHECK(old == GameRarity::Rare);
        CHECK(hero->rarity == GameRarity::Rare);  // that of the character
      },
      fail);
  CHECK(all.profile->heroes[0].rarity == GameRarity::Rare);
  // Changes the record directly, so that the hero has no higher rarity to go to.
  all.manager->GetHeroData(5)->rarity = GameRarity::Legendary;
  all.manager->EvolveHero(5, {}, fail);
  CHECK(calls == 401);

  // Puts both star counts into one number: 12 is from one star to two.
  auto stars = [&](HeroData old, std::shared_ptr<HeroData> hero) { calls = 10 * old.star + hero->star; };
  all.manager->AscendHero(5, stars);
  CHECK(calls == 12);
  calls = 0;
  // Unlike the other upgrades, this one has no callback for failure, so nothing may be called.
  all.manager->AscendHero(5, stars);  // has all its stars
  all.manager->AscendHero(3, stars);
  CHECK(calls == 0);
}

TEST_CASE("new heroes begin at level 1") {
  Collection all;
  CHECK(!all.manager->IsUnlockedHero(3));
  CHECK(all.manager->GetHeroData(3)->level == 1);
  // A hero that isn't owned gets a new record at each call, so changes to it are not kept.
  CHECK(all.manager->GetHeroData(3) != all.manager->GetHeroData(3));
  all.manager->AddHero({{.itemCategory = ItemCategory::Character, .id = 3}, {.id = 77}});
  CHECK(Ids(all.manager->MyHeroes()) == "259377");
  CHECK(all.manager->GetHeroData(3)->name == "Hero 3");
  // Hero 77 isn't among the nine characters, and still becomes an owned hero with a plain name.
  CHECK(all.manager->GetHeroData(77)->name == "Hero");
  CHECK(all.profile->heroes.back().heroId == 77);

  // Goes past the manager, straight to the service: the hero is owned then, but its name isn't
  // filled in.
  all.service->AddHeros({{.id = 4}});
  for (int id : {3, 4}) CHECK(PlayerPrefsData::CheckNewHeroUnlocked(id));
  CHECK(all.manager->GetHeroData(4)->name.empty());
  CHECK(all.manager->GetHeroData(4)->rarity == GameRarity::Rare);

  // Saving, deleting the file and unlocking the defaults must neither lose a hero nor add one
  // twice.
  all.manager->unlockedHeroCollectionData->Save();  // all in the profile already
  all.manager->unlockedHeroCollectionData->DeletePlayerDataFile();
  all.manager->unlockedHeroCollectionData->UnlockDefaultItems();
  CHECK(Ids(all.manager->MyHeroes()) == "2593774");

  all.Add(6).level = 2;
  all.manager->ReloadProfile(*all.profile);
  CHECK(Ids(all.manager->MyHeroes()) == "25937746");
  CHECK(all.manager->GetHeroData(6)->level == 2);

  ExpectError("Could not find character with id: 78");
  // Neither owned nor a character: the result is an empty record and an error, not null.
  CHECK(all.manager->GetHeroData(78)->name.empty());
  CHECK(all.manager->IsFakeHero(78));
  CHECK(!all.manager->IsFakeHero(3));
}

TEST_CASE("three heroes of the team fight, and their power adds up") {
  Collection all;
  CHECK(Ids(all.service->GetTeamData()) == "---");  // a new player has no team
  CHECK(all.service->GetTeamPower() == 0);
  // The second place is empty, hero 7 isn't owned, and hero 5 is in the fourth slot, which is
  // saved but doesn't fight. That leaves hero 2 with a power of 200.
  all.service->SaveTeamData({2, {}, 7, 5});
  CHECK(Ids(all.service->GetTeamData()) == "2--");
  CHECK(Ids(all.service->GetTeamDataNotNull()) == "2");
  CHECK(all.profile->team->slot4HeroId == 5);
  CHECK(all.service->GetTeamPower() == 200);
  // The manager's sum is not the service's: 600 is three heroes at 200.
  CHECK(all.manager->GetTeamPower() == 600);

  all.service->SaveTeamData({9, 5});
  // Saving a shorter team also clears the third and fourth slots of the one before.
  CHECK(all.profile->team == PlayerTeam{.slot1HeroId = 9, .slot2HeroId = 5});
  CHECK(all.service->GetTeamPower() == 400);

  // A hero that isn't owned has the stats of level 1.
  CHECK(all.manager->GetFinalStats(3)->attackPower == 100);
  HeroData nobody;
  nobody.id = -1;
  CHECK(HeroCollectionDB::instance->GetHeroPower(&nobody) == 0);
  CacheGameConfigs::Get().dontLoadConfigInEditor = true;
  CHECK(all.manager->GetTeamPower() == 0);
}

TEST_CASE("skills open at hero levels") {
  Collection all;
  ServiceContainer::instance->heroDetailConfig->skillsUpgradeData = {{{1, 10, 20, 30}}, {{5, 12, 22, 32}}};
  // A skill's level is the number of its entries that the hero has reached: 15 is past 1 and 10,
  // so 2, and reaching 20 exactly gives 3.
  for (auto [heroLevel, skillLevel] : {std::pair(0, 0), {1, 1}, {15, 2}, {20, 3}, {35, 4}})
    CHECK(all.manager->GetSkillLevel(0, heroLevel) == skillLevel);
  // Skills count from 0, but their levels from 1, so this is the third entry of the second skill.
  CHECK(all.manager->GetLevelUpgradeSkill(1, 3) == 22);
  CHECK(all.manager->GetHeroLevelUnlockSkill(1) == 5);
  struct Case {
    int heroLevel, skill, level;
  };
  // Only a hero level that is itself an entry opens something: 20 is the third of skill 0 and 32
  // the fourth of skill 1, while 15 is in neither list and gives -1 and 0.
  for (const Case& c : {Case{20, 0, 3}, Case{32, 1, 4}, Case{15, -1, 0}}) {
    const SkillStep step = all.manager->GetSkillIdAndLevel(c.heroLevel);
    CHECK(step.skillId == c.skill);
    CHECK(step.skillLevel == c.level);
    CHECK(step.isLevelUp == (c.level > 0));
  }
}
