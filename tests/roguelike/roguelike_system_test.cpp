#include "game/roguelike/roguelike_system.h"

#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/battle/test_battle.h"

using namespace Varnholt;

namespace {

void CollectOrbs(TestBattle& game) {
  Node& hero = *NewNode("Hero");
  for (auto* orb : FindAll<ResourceOrbController>()) orb->FollowEndGame(hero);
  game.Pass(1);
}

}  // namespace

TEST_CASE("orbs carry the whole amount, and one gain may raise several levels") {
  TestBattle game;
  RoguelikeSystem& system = *RoguelikeSystem::instance;
  const std::vector<float>& needed = GetAsset<RoguelikeConfig>("roguelike").experiences;
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, {}, 0.9f);
  CHECK(FindAll<ResourceOrbController>().empty());

  RoguelikeSystem::SpawnOrb(ResourceType::EXP, {}, needed[0] + needed[1] + 2.5f);
  SUBCASE("while the battle plays") {
    CollectOrbs(game);
    CHECK(system.Level() == 2);
    CHECK(system.Exp() == doctest::Approx(2.5f));
  }
  SUBCASE("afterwards only coins count") {
    RoguelikeSystem::SpawnOrb(ResourceType::COIN, {}, 3);
    game.battle->GameOver();
    CollectOrbs(game);
    CHECK(system.Level() == 0);
    CHECK(system.goldCollected == 3);
  }
  CHECK(FindAll<ResourceOrbController>().empty());
}

TEST_CASE("orbs that nobody picks up neither pile up nor lose their worth") {
  TestBattle game;
  const int pool = RoguelikeSystem::instance->node->ChildCount();
  for (int kill = 0; kill < 500; ++kill, game.Frame()) RoguelikeSystem::SpawnOrb(ResourceType::COIN, {}, 2);
  CHECK(RoguelikeSystem::instance->node->ChildCount() == pool);
  CollectOrbs(game);
  CHECK(RoguelikeSystem::instance->goldCollected == 1000);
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
  for (const Ref<BaseCard>& card :
       RoguelikeRandomRule::GetCardData({"storm", "", "potion", "unknown", "speed", "slash"})) {
    RoguelikeRandomRule::LoadHeroStartCard(*card);
    if (rule.HasChooseCard(*card)) held += card->slug + " ";
  }
  CHECK(held == "storm slash ");
  CHECK(rule.GetSkillStar("sword", 0) == 3);
}
