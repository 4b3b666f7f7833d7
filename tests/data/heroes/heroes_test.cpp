/*
 * Checks how a hero's numbers come about: power from stats and bonuses, the arithmetic of stat
 * blocks, the limits on levelling up, and lookups by hero and level. Rows go straight into the
 * shared CacheGameConfigs or through HeroCollectionDB::Apply, so the expected numbers can be
 * traced to values in the tests. The last test joins the pieces: a character row names two cards
 * by slug, the card database supplies them, and the hero's limit break decides which of them
 * change the stats.
 */
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/neutral_cards.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

GameCharacterConfig& AddCharacter(int id) {
  GameCharacterConfig& character = CacheGameConfigs::Get().characters.emplace_back();
  character.id = id;
  return character;
}

HeroData Hero(int level, GameLimitBreak limitBreak = GameLimitBreak::LB0) {
  return {1, "Arthur", level, GameRarity::Common, 1, limitBreak, GameAwakening::None};
}

// The member pointer picks the number to fill, so one helper serves cards whose value goes by
// different names, such as buffAtkDmg and rate.
template <class Card>
Card* NewCard(std::string slug, float Card::* value, float amount) {
  Card* card = NewAsset<Card>();
  card->slug = std::move(slug);
  card->*value = amount;
  return card;
}

}  // namespace

TEST_CASE("power follows from the bonus and the stats of the level") {
  TestLoop loop;
  AddCharacter(1);
  CharacterStasConfig stats{.critDmg = 1.5f, .attackPower = 100, .hpPower = 50};
  CHECK(BonusStasData().GetPower(1, stats) == 200);

  BonusStasData bonus{.hp = 100,
                      .dmg = 20,
                      .asp = 0.2f,
                      .spd = 0.05f,
                      .percentHp = 0.1f,
                      .percentDmg = 0.1f,
                      .crit = 0.1f,
                      .critDmg = 0.5f,
                      .blockRate = 0.2f,
                      .evasion = 0.1f};
  CHECK(bonus.GetPower(1, stats) == doctest::Approx(637.08f).epsilon(0.00001));

  bonus = {.blockRate = 1, .evasion = 1.2f};  // enough gear never divides by zero
  // A full block rate and an evasion above 1 still give a finite power: 50 * 299 + 100 = 15050.
  CHECK(WholePower(bonus.GetPower(1, stats)) == doctest::Approx(100 + 50 * (199 + 99 + 1)).epsilon(0.001));
  // 1e20 doesn't fit an int, and a plain conversion would be undefined, so the result stops at the
  // largest int.
  CHECK(WholePower(1e20f) == std::numeric_limits<int>::max());
  CHECK_THROWS(bonus.GetPower(2, stats));
}

TEST_CASE("stat blocks add up") {
  CharacterStasConfig a{.hp = 10, .initialRarity = GameRarity::Epic, .characterClasses = {CharacterClass::Mage}};
  CharacterStasConfig b{.hp = 4, .initialRarity = GameRarity::Rare};
  a.itemCollectRange = 3, b.itemCollectRange = 5;
  // These start at 7 so that a sum which carried them over would show: adding and subtracting
  // leave them at 0, while Clone keeps both, 7 + 7 = 14.
  a.attackPower = a.expDrop = b.attackPower = 7;
  const CharacterStasConfig sum = a + b, difference = a - b, clone = a.Clone();
  CHECK(sum.hp == 14);
  CHECK(difference.hp == 6);
  // The collect range isn't added up: 3 and 5 give 5 in the sum and 3 in the difference, not 8 and
  // -2.
  CHECK(sum.itemCollectRange == 5);
  CHECK(difference.itemCollectRange == 3);
  CHECK(sum.sizeScale == 2);
  CHECK(difference.sizeScale == 0);
  CHECK(sum.attackPower + sum.expDrop + difference.attackPower == 0);
  CHECK(sum.initialRarity == GameRarity::Epic);
  CHECK(sum.characterClasses.size() == 1);
  CHECK(clone.attackPower + clone.expDrop == 14);
  CHECK(clone.initialRarity == GameRarity::Common);
  CHECK(clone.characterClasses.empty());

  // Visit turns percentages into plain amounts and clears them: 10 + 0.5 * 200 = 110. Left in
  // place, the half could be counted a second time.
  const BonusStasData bonus = BonusStasData{.hp = 10, .percentHp = 0.5f}.Visit({.hp = 200});
  CHECK(bonus.hp == 110);
  CHECK(bonus.percentHp == 0);
  CHECK((bonus - BonusStasData{.hp = 10, .crit = 0.5f}).hp == 100);

  const CharacterStasConfig far{.range = 3, .detechRange = 5};
  CHECK(far.ConvertRange() == 6);  // metres
  CHECK(far.ConvertDetechRange() == 10);
}

TEST_CASE("a skill is locked at first, and its tiles are two metres wide") {
  SkillData skill{.rangeAttack = 1,
                  .projectileRange = 2,
                  .damageRadius = 3,
                  .knockbackDistance = 4,
                  .areaAttackRange = 5,
                  .distanceBetweenTargets = 6};
  CHECK(skill.isLock);
  skill.Unlock();
  CHECK(!skill.isLock);
  skill.Lock();
  CHECK(skill.isLock);
  const std::array metres{skill.ConvertRangeAttack(),     skill.ConvertProjectileRange(),
                          skill.ConvertDamageRadius(),    skill.ConvertKnockbackDistance(),
                          skill.ConvertRangeAreaRadius(), skill.ConvertDistanceBetweenTargets()};
  CHECK(metres == std::array{2.0f, 4.0f, 6.0f, 8.0f, 10.0f, 12.0f});
}

TEST_CASE("a hero levels up to the next limit break") {
  TestLoop loop;
  CacheGameConfigs::Get().rarityHeroLimitUpgradeConfigs.resize(1);
  GameRarityLimitUpgradeConfigModel& cap = CacheGameConfigs::Get().rarityHeroLimitUpgradeConfigs[0];
  cap.maxLevel = 60, cap.limitBreak = 2;
  struct Case {
    int level;
    GameLimitBreak limitBreak;
    bool levelUp, limitBreakDue, limitBreakOnStep;
    UpgradeBtnType button;
  };
  using enum UpgradeBtnType;
  // Levels come in steps of 20, each opened by a limit break: the ceiling is 20 with LB0, 40 with
  // LB1, and maxLevel ends it at 60. At level 25 with LB0 a limit break is due, but 25 isn't a
  // multiple of 20, so the member function, which wants the exact step, says no.
  for (const Case& c : {Case{19, GameLimitBreak::LB0, true, false, false, LevelUp},
                        Case{20, GameLimitBreak::LB0, false, true, true, LimitBreak},
                        Case{20, GameLimitBreak::LB1, true, false, false, LevelUp},
                        Case{25, GameLimitBreak::LB0, false, true, false, LevelUp},
                        Case{40, GameLimitBreak::LB1, false, true, true, LimitBreak},
                        Case{60, GameLimitBreak::LB2, false, false, false, LevelMax},
                        Case{61, GameLimitBreak::LB2, false, false, false, LevelMax}}) {
    CAPTURE(c.level);
    const HeroData hero = Hero(c.level, c.limitBreak);
    CHECK(HeroDataExtensions::IsLevelUpable(hero) == c.levelUp);
    CHECK(hero.IsLevelUpable(cap, 20) == c.levelUp);
    CHECK(HeroDataExtensions::IsLimitBreakable(hero) == c.limitBreakDue);
    CHECK(hero.IsLimitBreakable(cap, 20) == c.limitBreakOnStep);
    CHECK(hero.ShouldShowUpgradeType(cap, 20) == c.button);
    CHECK(HeroDataExtensions::ShouldShowUpgradeType(hero) == (c.button == LevelMax ? LevelMax : LevelUp));
    CHECK(HeroDataExtensions::IsLevelMax(hero) == (c.level == 60));
  }
  // The second argument is added to the level first: 19 + 1 reaches the ceiling of 20, 18 + 1
  // doesn't.
  CHECK(!HeroDataExtensions::IsLevelUpable(Hero(19), 1));
  CHECK(HeroDataExtensions::IsLevelUpable(Hero(18), 1));
  CHECK(Hero(59).IsLevelUpable(cap, 0));  // no steps, no limit breaks
  CHECK(!Hero(40).IsLimitBreakable(cap, 0));
  CHECK(GameLimitBreakConfig::RoundHeroLevelToLimitBreak(45) == GameLimitBreak::LB2);
}

TEST_CASE("the hero database answers by level") {
  TestLoop loop;
  auto* heroes = NewNode("heroes")->Add<HeroCollectionDB>();
  loop.Frame();
  MultiArray<MultiArray<SkillData>> skills{{{{SkillData{.id = 7}, SkillData{.id = 8}}}}};
  heroes->Apply({{1, {{.hp = 10}, {.hp = 20}}}, {2, {{.hp = 30}}}}, {{{{.hp = 1}, {.hp = 2}}}}, {{{{}, {}, {}}}},
                {skills}, {{1, SkillData{.id = 9}}, {2, {}}});

  auto last = heroes->GetHeroStatsConfig(1, 2);
  REQUIRE(last);
  last->hp = 0;  // a copy
  CHECK(heroes->GetHeroStatsConfig(1, 2)->hp == 20);
  for (int level : {0, 3}) CHECK(!heroes->GetHeroStatsConfig(1, level));
  CHECK(!heroes->GetHeroStatsConfig(3, 1));
  CHECK(heroes->GetListHeroStatsConfigs(1)->size() == 2);
  CHECK(!heroes->GetListHeroStatsConfigs(3));

  const auto all = heroes->GetAllCharacterData();
  REQUIRE(all.size() == 2);
  CHECK(heroes->GetIdHero(all[1]) == 2);
  // GetIdHero goes by the address of the block, not by its contents, so an equal copy belongs to
  // no hero and gives 0.
  const CharacterStasConfig equal = *all[1];
  CHECK(heroes->GetIdHero(&equal) == 0);

  CHECK(heroes->GetRarityStatsConfig(1, GameRarity::Rare)->hp == 2);
  CHECK(!heroes->GetRarityStatsConfig(1, GameRarity::Epic));
  CHECK(heroes->GetListStarStatsConfigs(1)->size() == 3);
  CHECK(heroes->GetSkillData(1, 0, 2)->id == 8);
  // In turn: a skill that hero 1 lacks, a level past the last, level 0, hero 0, a hero without
  // skills, a negative skill. Skills count from 0, levels from 1.
  for (auto [hero, skill, level] : {std::array{1, 1, 1}, {1, 0, 3}, {1, 0, 0}, {0, 0, 1}, {2, 0, 1}, {1, -1, 1}})
    CHECK(!heroes->GetSkillData(hero, skill, level));
  CHECK(heroes->GetAwakeSkill(1, 1)->id == 9);
  for (int hero : {2, 3}) CHECK(!heroes->GetAwakeSkill(hero, 1));
}

TEST_CASE("limit breaks 2 and 4 bring cards into the stats") {
  TestLoop loop;
  Node* managers = NewNode("managers");
  auto* heroes = managers->Add<HeroCollectionDB>();
  CardDB* cards = NewAsset<CardDB>();
  managers->Add<ServiceContainer>()->cardDb = cards;
  loop.Frame();
  GameCharacterConfig& character = AddCharacter(1);
  character.limitBreak2SkillSlug = "second";
  character.limitBreak4SkillSlug = "fourth";
  heroes->Apply({{1, {{.hp = 100, .dmg = 100.2f, .evasion = 0.1f}}}}, {}, {}, {}, {});
  // The hero is a temporary that lives until the stats have been copied out, so the result doesn't
  // depend on it afterwards.
  auto at = [&](GameLimitBreak limitBreak) {
    return *heroes->GetFinalStatsConfig(std::make_unique<HeroData>(Hero(1, limitBreak)).get());
  };
  auto set = [&](BaseCard* second, BaseCard* fourth) { cards->heroLimitBreakCards = {second, fourth}; };

  set(NewCard("second", &AttackDmgCard::buffAtkDmg, 0.1f), NewCard("fourth", &EvasionCard::rate, 0.2f));
  CHECK(at(GameLimitBreak::LB1).dmg == 101);  // rounded up
  // 100.2 * 1.1 = 110.22, rounded up again.
  CHECK(at(GameLimitBreak::LB2).dmg == 111);
  // The fourth card waits for LB4, so the hero's own 0.1 is unchanged.
  CHECK(at(GameLimitBreak::LB3).evasion == 0.1f);
  CHECK(at(GameLimitBreak::LB4).evasion == 0.2f + 0.1f);
  set(NewCard("second", &MaxHPCard::rate, 0.1f), NewCard("fourth", &MaxHPCard::rate, 0.2f));
  // The rates multiply, to about 132 hp, where adding them would give 130. The expected value
  // repeats the float product, because a result just above a whole number is rounded up to the
  // next.
  CHECK(at(GameLimitBreak::LB5).hp == std::ceil(1.1f * 1.2f * 100));
  set(NewCard("second", &CritRateCard::critRate, 0.3f), NewCard("fourth", &BlockDmgCard::percent, 0.4f));
  CHECK(at(GameLimitBreak::LB4).crit == 0.3f);
  CHECK(at(GameLimitBreak::LB4).blockRate == 0.4f);

  // The error has to be announced before the call that logs it.
  ExpectError("Could not load data hero");
  CHECK(!heroes->GetFinalStatsConfig(nullptr));
}
