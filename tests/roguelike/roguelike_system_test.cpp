/*
 * Follows orbs from their spawning to what they do for the squad: experience and levels, healing,
 * shields, magnets, coins and rewards. Cases without heroes run on TestBattle and send orbs to a
 * bare node, while Looters brings in a squad whose first hero picks them up. RoguelikeSystem holds
 * the level, the experience, the gold and the list of orbs that the checks read. Timed drops, star
 * ratings and starting cards are checked at the end.
 */
#include "game/roguelike/roguelike_system.h"

#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/loot/time_base_drop_item.h"
#include "game/combat/character/health_component.h"
#include "game/core/events/event_dispatcher.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/star_system.h"
#include "tests/battle/test_battle.h"
#include "tests/engine/add_with.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

namespace {

void CollectOrbs(TestBattle& game) {
  Node& hero = *NewNode("Hero");
  // An orb pays when it arrives, whatever node it was sent to, and the second passed below is
  // enough for the flight.
  for (auto* orb : FindAll<ResourceOrbController>()) orb->FollowEndGame(hero);
  game.Pass(1);
}

/// A squad in a battle with the game's own loot.
struct Looters : TestSquad {
  Ref<Node> services = Copy(GetAsset<Node>("battle/battle_services"));
  RoguelikeSystem& system = *RoguelikeSystem::instance;

  /// One orb of that kind reaches the first hero.
  void PickUp(ResourceType type, float value = 1) {
    // Spawned right where the hero stands, the orb arrives within one frame.
    RoguelikeSystem::SpawnResourceOrb(type, Member(0).Position(), value, false)->FollowEndGame(*Member(0).node);
    Frame();
  }
};

}  // namespace

TEST_CASE("orbs carry the whole amount, and one gain may raise several levels") {
  TestBattle game;
  RoguelikeSystem& system = *RoguelikeSystem::instance;
  const std::vector<float>& needed = GetAsset<RoguelikeConfig>("roguelike").experiences;
  // An amount of 0.9 makes no orb at all.
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, {}, 0.9f);
  CHECK(FindAll<ResourceOrbController>().empty());

  // This runs again for each SUBCASE, so both begin with the same orbs. Two levels are paid for
  // and 2.5 is left over.
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, {}, needed[0] + needed[1] + 2.5f);
  SUBCASE("while the battle plays") {
    CollectOrbs(game);
    CHECK(system.Level() == 2);
    CHECK(system.Exp() == doctest::Approx(2.5f));
  }
  SUBCASE("afterwards only coins count") {
    RoguelikeSystem::SpawnOrb(ResourceType::COIN, {}, 3);
    // Ending the battle before the orbs arrive voids the experience but not the coins.
    game.battle->GameOver();
    CollectOrbs(game);
    CHECK(system.Level() == 0);
    CHECK(system.goldCollected == 3);
  }
  CHECK(FindAll<ResourceOrbController>().empty());
}

TEST_CASE("orbs that nobody picks up neither pile up nor lose their worth") {
  TestBattle game;
  // Taken before the first orb: as the count must stay the same, the orbs have to make do with
  // nodes that already exist. The total of 500 times 2 shows that reusing them loses no coins.
  const int pool = RoguelikeSystem::instance->node->ChildCount();
  for (int kill = 0; kill < 500; ++kill, game.Frame()) RoguelikeSystem::SpawnOrb(ResourceType::COIN, {}, 2);
  CHECK(RoguelikeSystem::instance->node->ChildCount() == pool);
  CollectOrbs(game);
  CHECK(RoguelikeSystem::instance->goldCollected == 1000);
}

TEST_CASE("experience fills the levels, with the relic's share on top, and ends at the last") {
  // Each case starts at level 0 with 5 points. A gain of 10 makes 15, minus 8 leaves 7 at level 1;
  // a bonus of 0.2 turns it into 12 and leaves 9. With 104 the sum of 109 pays for 8 and 100 and
  // leaves 1. Past the last level the rest is dropped, so 500 ends at 0.
  const struct {
    float bonus, gain;
    int level;
    float exp;
  } cases[] = {{0, 2, 0, 7}, {0, 3, 1, 0}, {0, 10, 1, 7}, {0.2f, 10, 1, 9}, {0, 104, 2, 1}, {0, 500, 3, 0}};
  for (const auto& [bonus, gain, level, exp] : cases) {
    CAPTURE(gain);
    Looters game;
    game.Enter({1});
    game.system.config->experiences = {8, 100, 100};
    game.system.SetLevelExp(0, 5);
    game.relics.bonusExpRateInBattle = bonus;
    int told = 0;
    game.system.onGainExp.Add(&game.system, [&](int, float) { ++told; });
    game.PickUp(ResourceType::EXP, gain);
    CHECK(game.system.Level() == level);
    CHECK(game.system.Exp() == doctest::Approx(exp));
    // Listeners hear of one gain once, even when it crosses several levels.
    CHECK(told == 1);
  }
}

TEST_CASE("a level that is given at once is shown at once, and is one level") {
  TestBattle game;
  RoguelikeSystem& system = *RoguelikeSystem::instance;
  system.SetLevelExp(0, 4);
  // Gives the bar the same 4 points as the system, so the zero below proves a reset and not an
  // untouched start.
  BattleProgressUI::Current()->SetCurrentExp(4);
  // Ten picks still raise the level by one.
  SUBCASE("of several picks") { system.AddLevel(10, true); }
  SUBCASE("with its offer") { system.ForceLevelUpImmediately({}); }
  CHECK(system.Level() == 1);
  CHECK(game.battle->currentLevel == 1);
  CHECK(BattleProgressUI::Current()->curExpInCurrentLevel == 0);
  CHECK(system.CheckReachRealLevel(1, 0));
}

TEST_CASE("the squad is ready once all who can have come") {
  Looters game;
  game.Pass(1);
  CHECK(!game.system.ReadyToPlay());
  // Hero 9 fails to load and reports an error. The squad must then be ready with two heroes
  // instead of waiting for a third.
  AllowError("9");
  game.Enter({1, 9, 2});
  CHECK(game.factory->ListHeroes().size() == 2);
  CHECK(game.system.ReadyToPlay());
}

TEST_CASE("orbs that act at once do so for the whole squad") {
  Looters game;
  game.Enter({1, 2});
  // The second hero is watched while the first one picks up the orbs, which shows that the effect
  // reaches the whole squad.
  HealthComponent& health = *game.Member(1).characterHeath;
  // Far below the maximum, so that healing isn't cut off by the cap.
  health.SetHP(100, 1000);
  SUBCASE("a heart heals, and more with the relic") {
    game.PickUp(ResourceType::HP);
    const float healed = health.hp - 100;
    CHECK(healed > 0);
    game.relics.bonusHealthRateFromItem = 0.5f;
    game.PickUp(ResourceType::HP);
    // The first heart gives `healed` and the second one and a half times as much, hence 2.5.
    CHECK(health.hp == doctest::Approx(100 + 2.5f * healed));
  }
  SUBCASE("a shield takes the next blow") {
    game.PickUp(ResourceType::SHIELD);
    health.TakeDamage(10, false, false, nullptr, false, false);
    CHECK(health.hp == 100);
  }
  SUBCASE("a magnet calls experience, and leaves the rest") {
    RoguelikeSystem::SpawnOrb(ResourceType::EXP, {15, 0, 15}, 3);
    RoguelikeSystem::SpawnOrb(ResourceType::COIN, {15, 0, 15}, 2);
    game.PickUp(ResourceType::MAGNET);
    game.Pass(2);
    CHECK(game.system.Exp() == 3);
    // The two orbs left are the coins.
    CHECK(game.system.listOrbInMap.size() == 2);
  }
}

TEST_CASE("a stage's end calls all orbs, splinters too, and what was picked up becomes rewards") {
  Looters game;
  game.Enter({1});
  game.system.config->dictValPerOrb[ResourceType::SOUL] = 5;
  RoguelikeSystem::SpawnOrb(ResourceType::SOUL, {15, 0, 15}, 17);
  RoguelikeSystem::SpawnOrb(ResourceType::SOUL, {15, 0, 15}, 20, 10);
  RoguelikeSystem::SpawnRandomResourceToCollect({15, 0, 15}, 2);
  // At 5 a piece, 17 souls make 3 orbs, which still carry all 17 between them. The second call
  // sets 10 a piece and makes 2. The remaining 12 come from the random resources, which add
  // nothing to the rewards below.
  CHECK(game.system.listOrbInMap.size() == 3 + 2 + 12);
  EventDispatcher::PostEvent(EventID::EndGame);
  game.Pass(2);
  CHECK(game.system.listOrbInMap.empty());

  std::vector<GameResource> rewards;
  game.system.CollectAllRewards(rewards);
  REQUIRE(rewards.size() == 1);
  CHECK(rewards[0].id == int(CurrencyType::Soul));
  CHECK(rewards[0].amount == 17 + 20);
}

TEST_CASE("an orb bounces lower each time, never under the ground, and then takes no more frames") {
  TestBattle game;
  ResourceOrbController& orb = *RoguelikeSystem::SpawnResourceOrb(ResourceType::EXP, {}, 1, true);
  std::vector<float> peaks;
  float before = 0;
  // Runs until the orb disables itself, which is how it stops taking frames.
  for (bool wasRising = true; orb.IsEnabled(); game.Frame()) {
    const float height = orb.node->Position().y;
    REQUIRE(height >= 0);
    REQUIRE(!orb.Get<Collider>()->IsEnabled());
    // The first lower height after a rise means that the one before it was a peak. The exchange
    // below compares with the old height while storing the new one.
    if (wasRising && height < before) peaks.push_back(before);
    wasRising = height >= std::exchange(before, height);
  }
  REQUIRE(peaks.size() > 1);
  // Heights are sampled once a frame, so the true peak can fall between two samples; 5 percent
  // allows for that.
  CHECK(peaks[0] == doctest::Approx(RoguelikeSystem::instance->config->expHighestPosY).epsilon(0.05));
  CHECK(std::ranges::is_sorted(peaks, std::greater{}));
  CHECK(orb.node->Position().y == 0);
  CHECK(orb.Get<Collider>()->IsEnabled());
}

TEST_CASE("timed drops come in the order of their list") {
  Looters game;
  game.Enter({1});
  game.battle->battleState = BattleState::LOADING;  // nobody picks them up
  AddWith<TimeBaseDropItem>(*NewNode("Drops"), R"({"dropConfigs": [
    {"dropTime": 2, "resourceType": "HP", "amount": 2}, {"dropTime": 1, "resourceType": "COIN", "amount": 3}]})");
  // The drop with time 1 is listed second and must wait for the one with time 2, so nothing lies
  // there yet. Afterwards there is an orb for each unit: 2 + 3.
  game.Pass(1.9f);
  CHECK(game.system.listOrbInMap.empty());
  game.Pass(3);
  CHECK(game.system.listOrbInMap.size() == 5);
}

TEST_CASE("stars follow the share of the base that fell") {
  TestLoop loop;
  // Stars begin at 40, 70 and 100 percent, tried on both sides of each edge. A base without hit
  // points must give a share of 0 and no stars instead of dividing by zero.
  const std::tuple<int, int, int> cases[] = {{39, 100, 0}, {40, 100, 1},  {69, 100, 1}, {70, 100, 2},
                                             {99, 100, 2}, {100, 100, 3}, {0, 0, 0}};
  for (auto [damage, total, stars] : cases) {
    const auto& system = AddWith<StarSystem>(
        *NewNode("Stars"), R"({"buildingDamagedAmountReference": {"value": )" + std::to_string(damage) +
                               R"(}, "totalBuildingHPReference": {"value": )" + std::to_string(total) + "}}");
    CHECK(system.CalculateStar() == stars);
    CHECK(system.GetPerHpBuilding() == doctest::Approx(damage / 100.0));
  }
}

TEST_CASE("cards that heroes start with count as chosen, unless they are neutral or used up") {
  TestBattle game;
  RoguelikeRandomRule& rule = *RoguelikeRandomRule::Instance();
  rule.cardDb = NewAsset<CardDB>();
  for (auto [slug, type] : {std::pair{"slash", SubCardType::BasicSkill},
                            {"storm", SubCardType::Ultimate},
                            {"speed", SubCardType::Neutral},
                            {"potion", SubCardType::Consume}}) {
    BaseCard& card = *rule.cardDb->heroLimitBreakCards.emplace_back(NewAsset<BaseCard>());
    card.slug = slug, card.subCardType = type, card.rootSkillId = "sword", card.starStar = 1;
  }
  std::string held;
  // The empty and unknown slugs must be left out of the result, since each card is dereferenced.
  // The order asked for is kept, so storm comes before slash although the database lists them the
  // other way round.
  for (const Ref<BaseCard>& card :
       RoguelikeRandomRule::GetCardData({"storm", "", "potion", "unknown", "speed", "slash"})) {
    RoguelikeRandomRule::LoadHeroStartCard(*card);
    if (rule.HasChooseCard(*card)) held += card->slug + " ";
  }
  CHECK(held == "storm slash ");
  CHECK(rule.GetSkillStar("sword", 0) == 3);
}
