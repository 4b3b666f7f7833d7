/*
 * Checks a hero from two sides: how its stats come together from tables, gear, limit breaks and
 * relics, and how it fights, falls, revives and returns to the squad. Loading adds neutral gear
 * scales and an empty card table to TestSquad, so that what a test contributes shows in plain
 * numbers, on a base of 1000 health and 100 damage. Gear, table rows and relics are set before
 * Enter(), which brings in the heroes with them; Member() then gives access to each by its index.
 */
#include "game/battle/global_game_state_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/hero_ability_unlock_by_level_config.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/engine/add_with.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

struct Loading : TestSquad {
  Loading() {
    auto& scales = GearManager::Instance()->statScaleDatas = NewAsset<GearRarityStatScaleDatas>();
    // A scale of 1 for each tier keeps the values of gear as they were written. Names with a
    // negative value aren't real tiers and get no row.
    for (const auto& [name, tier] : TypeOf<GearMergeRarity>().names)
      if (tier >= 0) scales->gearRarityStatScales.push_back({GearMergeRarity(tier), 1});
    managers->Add<RoguelikeRandomRule>()->cardDb = NewAsset<CardDB>();
  }

  /// 10 damage and 100 health, and lines without effect.
  GearData& Wear(int heroId, GearMergeRarity tier = GearMergeRarity::Common) {
    auto gear =
        std::make_shared<GearData>(GearData{.gearSetId = 7, .level = 1, .mergeRarity = tier, .ownerId = heroId});
    gear->atkBuff.levelBuffs = {10}, gear->hpBuff.levelBuffs = {100};
    // The getter gives the list read-only, hence the cast. The list holds shared pointers, so the
    // returned reference stays good when later gear makes it grow.
    return *const_cast<GearList&>(GearManager::Instance()->GetAllItemGear()).emplace_back(gear);
  }
  static GearBuff Line(TypeGearBuff type, float value) {
    GearBuff line;
    line.typeGearBuff = type;
    // The same value for each rarity, so a test needn't care which of them is read.
    line.commonBuff = line.rareBuff = line.epicBuff = line.legendaryBuff = line.mythicBuff = value;
    return line;
  }
  TestCard& Card(std::string slug, std::function<void(BaseHeroController&)> effect) {
    auto* card = NewAsset<TestCard>();
    card->slug = slug, card->effect = effect;
    RoguelikeRandomRule::Instance()->cardDb->heroLimitBreakCards.push_back(card);
    return *card;
  }
  // Relies on the rows standing in the order of their ids, beginning with 1.
  static GameCharacterConfig& Row(int heroId) { return CacheGameConfigs::Get().characters[heroId - 1]; }
};

float ReachOf(const TestHero& hero) {
  return hero.node->FindChild("Collect/WideReach")->Get<SphereCollider>()->Radius();
}

}  // namespace

// ---- loading

TEST_CASE_FIXTURE(Loading, "the tables replace a hero's skill rows, except in a scene for tests") {
  bool isTestScene = false;
  SUBCASE("battle") {}
  SUBCASE("test scene") { isTestScene = managers->Add<GlobalGameStateManager>(); }
  Enter({1, 2});
  // The tables give 3 for this one skill, while the hero's own data says 2. The other two checks
  // show that rows don't spill over to another skill or hero.
  CHECK(Member(0).skill1->skillData->rateDamage == (isTestScene ? 2 : 3));
  CHECK(Member(0).skill2->skillData->rateDamage == 2);
  CHECK(Member(1).skill1->skillData->rateDamage == 2);
  CHECK(Member(0).skill1->IsLocked());
}

TEST_CASE_FIXTURE(Loading, "gear adds its stats, and as many lines as its merges opened") {
  using enum GearMergeRarity;
  // Rare opens two lines, Epic2 three and Mythic five. Percentages count from the base and not
  // from the sum with gear: health is 1000 + 100 + 500 = 1600. Damage is 100 + 10 = 110 for the
  // first hero, 20 more for the second with the epic line, and another 5 for the third with the
  // mythic one.
  for (auto [heroId, tier] : {std::pair(1, Rare), {2, Epic2}, {3, Mythic}}) {
    GearData& gear = Wear(heroId, tier);
    gear.commonBuff = Line(TypeGearBuff::HealthPercent, 0.5f);
    gear.rareBuff = Line(TypeGearBuff::CooldownReduce, 0.1f);
    gear.epicBuff = Line(TypeGearBuff::AttackDamagePercent, 0.2f);
    gear.legendaryBuff = Line(TypeGearBuff::BlockRate, 0.3f);
    gear.mythicBuff = Line(TypeGearBuff::AttackDamagePoint, 5);
  }
  Enter({1, 2, 3});
  CHECK(Member(0).MaxHP() == 1600);
  CHECK(Member(0).GetCurrentHp() == 1600);
  CHECK(Member(0).skill2->cooldown == 9);
  CHECK(std::array{Member(0).Stats().dmg, Member(1).Stats().dmg, Member(2).Stats().dmg} ==
        std::array{110.0f, 130.0f, 135.0f});
  CHECK(Member(1).Stats().blockRate == 0);
  CHECK(Member(2).Stats().blockRate == 0.3f);
}

TEST_CASE_FIXTURE(Loading, "gear with attack speed makes a hero strike more often") {
  Wear(1).commonBuff = Line(TypeGearBuff::AttackSpeed, 0.25f);
  Enter({1, 2});
  // A quarter more speed divides the time by 1.25, which is 0.8 of it.
  CHECK(Member(0).characterAttackLogic->GetAttackTime() ==
        doctest::Approx(0.8f * Member(1).characterAttackLogic->GetAttackTime()));
}

TEST_CASE_FIXTURE(Loading, "only four pieces of one set have its effect, once") {
  GearConfig& tables = CacheGameConfigs::Get().gearConfigs;
  tables.gearSet = {{.id = 7, .buffId = 70}};
  tables.gearBuffs = {{.id = 70, .skillSlug = "sharp"}};
  auto* effects = NewAsset<GearSubEffectDatabase>();
  effects->subEffects.emplace_back(NewAsset<TestSetEffect>())->slug = "sharp";
  Link(*managers->Add<GearSubEffectManager>(), "gearSubEffectDatabase", effects);
  // Hero 1 wears four pieces of set 7 and hero 2 three. Hero 3 wears four pieces too, but one is
  // moved to set 8 below. At 10 damage a piece that makes 140, 130 and 140.
  for (int heroId : {1, 1, 1, 1, 2, 2, 2, 3, 3, 3}) Wear(heroId);
  Wear(3).gearSetId = 8;
  Enter({1, 2, 3});
  float sharp = 141;
  SUBCASE("he is in the team") {}
  SUBCASE("he is lent, and the gear the player's") { Member(0).isNPC = true, sharp = 140; }
  // Hero 1 is loaded twice, yet the set may add its 1 damage only once: 141 and not 142.
  for (int index : {0, 0, 1, 2}) Member(index).LoadHeroGearSetEffect();
  CHECK(std::array{Member(0).Stats().dmg, Member(1).Stats().dmg, Member(2).Stats().dmg} ==
        std::array{sharp, 130.0f, 140.0f});
}

TEST_CASE_FIXTURE(Loading, "limit breaks 1, 3 and 5 each give a card from the start") {
  std::string applied;
  for (const char* slug : {"a", "b", "c"}) Card(slug, [&, slug](auto&) { applied += slug; });
  Row(1).limitBreak1SkillSlug = "a", Row(1).limitBreak3SkillSlug = "b", Row(1).limitBreak5SkillSlug = "c";
  Enter({1});
  int step = 0;
  // The steps are the limit breaks 0 to 6. Each load applies anew the cards reached so far, so 3
  // gives "ab" again and not just "b", while 2, 4 and 6 add nothing.
  for (const char* expected : {"", "a", "a", "ab", "ab", "abc", "abc"}) {
    applied.clear();
    Member(0).LoadCharacterStats(1, GameLimitBreak(step++));
    CHECK(applied == expected);
  }
}

TEST_CASE_FIXTURE(Loading, "start cards that don't fit a hero") {
  Enter({2});
  TestCard& card = Card("a", [](auto&) { FAIL("it was applied"); });
  struct Case {
    SubCardType type;
    bool isConsumeable, counts;
  };
  // The effect runs in none of the cases, but the last one is still counted as chosen. They share
  // one card whose extras stay raised, so the case that counts has to come last.
  for (Case one : {Case{SubCardType::Ultimate, false, false}, Case{SubCardType::BasicSkill, true, false},
                   Case{SubCardType::BasicSkill, false, true}}) {
    card.subCardType = one.type, card.isConsumeableCard = one.isConsumeable;
    Member(0).ApplyCardDataToHero(&card);
    CHECK(card.extras == int(one.counts));
    CHECK(RoguelikeRandomRule::Instance()->HasChooseCard(card) == one.counts);
  }
}

TEST_CASE_FIXTURE(Loading, "less cooldown counts once, whether it comes before the battle or during it") {
  Card("focus", [](BaseHeroController& hero) { hero.IncreaseCooldownReduce(0.1f, false); });
  Row(1).limitBreak1SkillSlug = "focus";
  limitBreak = GameLimitBreak::LB1;
  relics.decreaseSkillCooldownRate = 0.1f;
  Enter({1});
  // The tenth from the card and the tenth from the relic add up to 0.2 and leave 8. The quarter
  // that comes during the battle is taken from those 8, which leaves 6.
  CHECK(Member(0).ultimateSkill->cooldown == Approx(8));
  Member(0).IncreaseCooldownReduce(0.25f, true);
  CHECK(Member(0).ultimateSkill->cooldown == Approx(6));
}

TEST_CASE_FIXTURE(Loading, "relics count for everybody, gear and start cards not for heroes met on the way") {
  // Health is 1000 + 50, as the fraction of 50.9 is dropped, and the reach is 2 * 1.5 = 3. Hero 1
  // joins as an NPC, so the gear would show as 1150 health and 117 damage if it counted for him.
  relics = {.bonusCollectExpRange = 0.5f, .bonusCritDmgRate = 0.5f, .bonusAtkDmg = 7, .bonusMaxHp = 50.9f};
  stats.itemCollectRange = 2;
  Wear(1);
  Card("a", [](auto&) { FAIL("it was applied"); });
  Row(1).limitBreak1SkillSlug = "a";
  Enter({2});
  factory->InstantiateHero(1, 1, GameLimitBreak::LB5, nullptr, true, [&](auto& hero) { factory->AddHero(hero); });
  Pass(0.5f);
  for (int index : {0, 1}) {
    CHECK(Member(index).GetCurrentHp() == 1050);
    CHECK(Member(index).Stats().dmg == 107);
    CHECK(Member(index).Stats().critDmg == 2.5f);
    CHECK(ReachOf(Member(index)) == 3);
  }
  CHECK(factory->GetHeroNPCInTeam(1) == &Member(1));
  CHECK(squad->ListHeroesNoNpc() == Heroes{&Member(0)});
  Member(0).IncreaseCollectRange(2);  // a card doesn't take the relic's place
  CHECK(ReachOf(Member(0)) == 6);
}

TEST_CASE_FIXTURE(TestSquad, "the ability's level is the highest that the hero's level allows") {
  auto* config = NewAsset<HeroAbilityUnlockByLevelConfig>();
  // Pairs of an ability level and the hero level it needs, out of order so that the search can't
  // rely on sorting. Hero level 15 reaches 10 but not 20, hence 2; below the lowest need the
  // result is 0.
  config->listHeroAbilityUnlockByLevel = {{2, 10}, {1, 1}, {3, 20}};
  Link<BaseHeroController>(*model, "heroAbilityUnlockByLevelConfig", config);
  for (auto [heroLevel, level] : {std::pair(0, 0), {1, 1}, {15, 2}, {20, 3}})
    CHECK(model->GetUnlockedAbilityLevel(heroLevel) == level);
}

TEST_CASE_FIXTURE(TestSquad, "more health keeps the share that is left") {
  Enter({1});
  TestHero& hero = Member(0);
  hero.SetCurrentHp(60, 100);
  // A fraction raises the maximum by that share and a whole number by points: 100 to 150 to 300.
  // The 60 percent that are left become 90 and then 180.
  hero.IncreaseMaxHP(0.5f, true);
  CHECK(hero.GetCurrentHp() == 90);
  hero.IncreaseMaxHP(150, true);
  CHECK(hero.GetCurrentHp() == 180);
  CHECK(hero.characterHeath->maxHp == 300);
}

// ---- fighting

TEST_CASE_FIXTURE(TestSquad, "a knight goes for what the squad's scan finds, a mage for what it sees itself") {
  bool isMage = false;
  SUBCASE("knight") {}
  SUBCASE("mage") { isMage = true, model->heroClassTypes = {HeroClassType::Mage}; }
  stats.detechRange = 5;
  Enter({1});
  // At a distance of 9 the monster is beyond the detechRange of 5; the mage still gets it as a
  // target and the knight doesn't.
  Monster({0, 0, 9});
  Frame(3);
  CHECK(Member(0).HasTarget() == isMage);
}

TEST_CASE_FIXTURE(TestSquad, "left alone, a hero walks up to an enemy at its own speed and strikes once a second") {
  Enter({1});
  TestHero& hero = Member(0);
  int chosen = 0;
  hero.onAttack.Add([&] { ++chosen; });
  TestUnit& monster = Monster({5.5f, 0, 0});
  Pass(0.5f);
  CHECK(IsNear(hero.Position(), {2, 0, 0}, 0.2f));
  Pass(2.8f);
  CHECK(IsNear(hero.Position(), {3, 0, 0}));
  CHECK(monster.Hp() == 700);
  CHECK(chosen == 3);

  hero.SetPrioritySkill(*hero.skill1);
  battle->BlockUsingSkillAfterChooseCard();
  // With the cooldown reset the hero strikes once more, from 700 to 600, but while skills are
  // blocked this strike doesn't raise onAttack.
  hero.ResetCooldown();
  Pass(0.4f);
  CHECK(monster.Hp() == 600);
  CHECK(chosen == 3);
  // The prioritized skill waits for the stun to end: it is unused after 1.9 seconds and used once
  // after 2.1.
  hero.Stun(2);
  Pass(1.9f);
  CHECK(hero.Skill(1).uses == 0);
  Pass(0.2f);
  CHECK(hero.Skill(1).uses == 1);
}

TEST_CASE_FIXTURE(TestSquad, "a hero who reflects hits back instead, unless there is nobody to hit") {
  Enter({1});
  TestHero& hero = Member(0);
  TestUnit& monster = Monster({0, 0, 15});
  Node* mirror = NewNode("Mirror", hero.node);
  hero.SetDataReflectDamage(mirror, 0.25f, 1, 1, 2);
  hero.EnableReflectDamage(2);
  // The blow of 500 is swallowed whole. What goes back is a quarter of the hero's own 100 damage,
  // so the monster loses 25 and not 125.
  hero.CheckTakeDamage(500, false, false, &monster);
  CHECK(mirror->IsActive());
  CHECK(hero.GetCurrentHp() == 1000);
  CHECK(monster.Hp() == 975);

  // Without an attacker, or with one whose node has been destroyed, the damage lands in spite of
  // the reflection, 100 each time.
  hero.CheckTakeDamage(100, false, false, nullptr);
  TestUnit& gone = Monster({0, 0, 15});
  Destroy(gone.node);
  hero.CheckTakeDamage(100, false, false, &gone);
  CHECK(hero.GetCurrentHp() == 800);

  Pass(2.1f);
  hero.CheckTakeDamage(100, false, false, &monster);
  CHECK_FALSE(mirror->IsActive());
  CHECK(hero.GetCurrentHp() == 700);
  CHECK(hero.LastAttackerName() == "Monster");
}

TEST_CASE_FIXTURE(TestSquad, "what is given back isn't given back again") {
  Enter({1, 2});
  TestHero &hero = Member(0), &other = Member(1);
  for (TestHero* one : {&hero, &other}) {
    one->SetDataReflectDamage(nullptr, 0.25f, 1, 1, 2);
    one->EnableReflectDamage(2);
  }
  // The 25 that come back land on the other hero although she reflects too; otherwise the two
  // would pass them to and fro.
  hero.CheckTakeDamage(500, false, false, &other);
  CHECK(hero.GetCurrentHp() == 1000);
  CHECK(other.GetCurrentHp() == 975);
  hero.CheckTakeDamage(500, false, false, &hero);  // a fire that she has lit herself
  CHECK(hero.GetCurrentHp() == 975);
}

TEST_CASE_FIXTURE(TestSquad, "the fallen leave a tomb; the revived stand on their slot, untouchable for 3 s") {
  Enter({1, 2, 3});
  TestHero& hero = Member(0);
  const Node& body = *hero.characterVisual->renderer;
  hero.UnlockSkill1();
  // Lasts far longer than the test, so the blows that land after the revival show that death has
  // ended the reflection.
  hero.EnableReflectDamage(60);
  hero.node->SetPosition({5, 0, 5});
  hero.CheckTakeDamage(2000, false, false, nullptr);
  Pass(3);
  REQUIRE(FindNode("tomb(Clone)"));
  CHECK(IsNear(FindNode("tomb(Clone)")->Position(), {5, 0, 5}));
  CHECK_FALSE(body.IsActive());

  hero.Revival(0.5f);
  CHECK_FALSE(FindNode("tomb(Clone)"));
  CHECK(body.IsActive());
  CHECK(IsNear(hero.Position(), {0, 0, 1.5f}));
  CHECK(hero.skill1->timeCooldownCounter == 10);
  TestUnit& monster = Monster({0, 0, 15});
  // Half of 1000 health is back. The first blow comes after 1.55 seconds and does nothing, the
  // second after 3.1, when the protection is over.
  for (float hpAfter : {500, 400}) {
    Pass(1.55f);
    hero.CheckTakeDamage(100, false, false, &monster);
    CHECK(hero.GetCurrentHp() == hpAfter);
  }
  CHECK(monster.Hp() == 1000);

  // Revived at once, before the tomb has come. What the death had set going must not hide the body
  // or leave a tomb later on.
  hero.Dead();
  hero.Revival(1);
  Pass(3);
  CHECK(body.IsActive());
  CHECK_FALSE(FindNode("tomb(Clone)"));
}

TEST_CASE_FIXTURE(TestSquad, "the hero whose death loses the battle is seen to fall") {
  Enter({1});
  battle->battleMode = BattleMode::Tower;
  Member(0).Dead();
  Frame();
  REQUIRE(BattleController::IsGameOver());
  // Still facing ahead, whereas the survivors of a raid are turned the other way when it ends.
  CHECK(IsNear(Member(0).node->Forward(), forward));
}

TEST_CASE_FIXTURE(TestSquad, "the end of a raid turns the heroes to the camera and widens their reach twice") {
  stats.itemCollectRange = 2;
  Enter({1, 2, 3});
  battle->battleMode = BattleMode::Pvp;
  factory->RemoveHeroFromTeam(2);
  Frame();
  battle->RaiseVictoryEvent();
  for (int index : {0, 1}) {
    CHECK(IsNear(Member(index).node->Forward(), -forward));
    CHECK(ReachOf(Member(index)) == 50);
  }
}

TEST_CASE_FIXTURE(TestSquad, "the common hero can be given a shield") {
  Enter({2});
  // A shield of 0.3 of 1000 health takes 300 of the 400 damage, and 100 get through.
  Member(0).GetExtraHealth(0.3f);
  Member(0).CheckTakeDamage(400, true, false, nullptr);
  CHECK(Member(0).GetCurrentHp() == 900);
}

TEST_CASE_FIXTURE(TestSquad, "a kit finds the row of its ability by the hero's level") {
  struct Row {
    int level, orbs;
  };
  const std::vector<Row> rows = {{2, 5}, {1, 3}};
  Link<BaseHeroController>(*model, "heroAbilityUnlockByLevelConfig",
                           &GetAsset<HeroAbilityUnlockByLevelConfig>("arthur/ability_levels"));
  Enter({2});
  // With the collection gone, the level set on the hero below is what decides.
  Destroy(managers->Get<HeroCollectionManager>());
  // The hero's level first gives an ability level, and that selects the row, whatever the order of
  // the rows. Too low a level, as 14, or one without a row, as 60, gives null, which counts as 0
  // orbs here.
  for (auto [heroLevel, orbs] : {std::pair{14, 0}, {15, 3}, {30, 5}, {60, 0}}) {
    Member(0).level = heroLevel;
    const Row* row = Member(0).AbilityRow(rows);
    CHECK((row ? row->orbs : 0) == orbs);
  }
}

TEST_CASE_FIXTURE(TestSquad, "a hero with a pause stands when its enemy has fallen, unless the squad is led on") {
  // Written into the model before Enter(), so that the heroes made from it have the pause.
  FromValue(TypeOf<TestHero>(), model.Get(), ParseJson(R"({"DELAY_BEFORE_RETURN_FORMATION": 2})"));
  Enter({1, 2});
  TestUnit& monster = Monster({0, 0, 5.5f});
  Pass(2);
  const Vec3 fought = Member(0).Position();
  monster.Dead();
  Member(0).SetIsAttacking(false), Member(0).ResetCooldown();
  Pass(1);
  CHECK(IsNear(Member(0).Position(), fought));
  // Left alone, 2.8 seconds pass in all, more than the pause of 2, and the hero has gone back. Led
  // on, it is under 2 seconds, so only the steering can have cut the pause short.
  SUBCASE("left alone") { Pass(1); }
  SUBCASE("led on") { Steer({0, -1}), Frame(3), Release(); }
  Pass(0.8f);
  CHECK_FALSE(IsNear(Member(0).Position(), fought, 2));
}

TEST_CASE_FIXTURE(TestSquad, "a hero whom monsters strike that it can't strike comes back to the squad") {
  FromValue(TypeOf<TestHero>(), model.Get(),
            ParseJson(R"({"DELAY_BEFORE_RETURN_FORMATION": 2, "normalAttackType": "Ground"})"));
  Enter({1, 2});
  float away = 9;
  bool hover = false;
  SUBCASE("from beyond the squad's ring") {}
  SUBCASE("from the air") { away = 4, hover = true; }
  TestHero& hero = Member(0);
  hero.node->SetPosition({0, 0, away});
  TestUnit* monsters[] = {&Monster({0, 0, away + 1}), &Monster({1, 0, away + 1})};
  for (TestUnit* monster : monsters) monster->hovers = hover;
  // The attackers take turns for 4 seconds, twice the pause. Neither a fresh blow nor a change of
  // attacker may keep putting off the way back, and 1 damage each keeps the hero alive.
  for (int blow = 0; blow < 8; ++blow) hero.CheckTakeDamage(1, false, false, monsters[blow % 2]), Pass(0.5f);
  CHECK(IsNear(hero.Position(), hero.FormationPosition()));
}
