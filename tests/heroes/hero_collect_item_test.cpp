/*
 * Checks what a hero picks up, from how far, and what comes of it. Each case builds its own
 * Collector, a test battle with a hero who has a narrow trigger sphere for items and a wide one
 * for orbs. A case then puts loot at a chosen distance, lets game time run, and looks at whether
 * the loot's node is still active, which effect plays, or how gold, level and callbacks have
 * changed. Collecting also depends on the state of the battle, which one case switches by hand.
 */
#include "game/heroes/hero_collect_item.h"

#include "engine/particles/particles.h"
#include "game/battle/loot/chest.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/pve/battle_item.h"
#include "game/pve/item_drop_in_map.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/battle/test_battle.h"
#include "tests/engine/add_with.h"

using namespace Varnholt;

namespace {

// At 0.8 m loot lies inside both spheres; at 3 m it is outside the narrow one of 1 m but inside
// the wide one of 4 m.
constexpr Vec3 nearby{0.8f, 0, 0}, inReach{3, 0, 0};

/// A hero in the middle, who reaches 1 m for items and 4 m for orbs.
struct Collector : TestBattle {
  Ref<Node> hero = NewNode("Hero");
  Ref<HeroCollectItem> collect = hero->Add<HeroCollectItem>();
  Ref<SphereCollider> wide;

  Collector() {
    AddTrigger("triggerBattleItems");
    wide = AddTrigger("triggerOthers");
    // Node and link share one name, so the name that Effects() returns also tells which field of
    // the collector was used.
    for (const char* name : {"vfxCollected", "vfxCoinCollected", "vfxSoulCollected"}) {
      auto& effect = AddWith<Particles>(*NewNode(name, hero.Get()), R"({"playsByItself": false})");
      effect.SetEffect(&GetAsset<ParticleEffect>("sparkle"));
      effect.Stop(), effect.Clear();
      Link(*collect, name, &effect);
    }
    // Comes after the links, as it sets the radius of the linked wide sphere from 1 to 4 and
    // leaves the narrow one at 1.
    collect->SetData(4);
    Frame();
  }
  SphereCollider* AddTrigger(const char* name) {
    Node& sphere = *NewNode(name, hero.Get());
    sphere.SetLayer("Loot");
    Link(*collect, name, sphere.Add<TriggerChecker>());
    return &AddWith<SphereCollider>(sphere, R"({"trigger": true, "radius": 1})");
  }

  template <class Loot>
  Loot& Put(Vec3 place, std::string_view fields = "{}") {
    Node& loot = *NewNode("Loot");
    loot.SetLayer("Loot");
    loot.SetPosition(place);
    loot.Add<SphereCollider>()->SetRadius(0.1f);
    return AddWith<Loot>(loot, fields);
  }
  // Find takes an orb from the whole scene, so call this once per Collector, or it may hand back
  // an earlier orb.
  ResourceOrbController& Drop(ResourceType type, Vec3 place) {
    RoguelikeSystem::SpawnOrb(type, place, 1);
    return *Find<ResourceOrbController>();
  }
  // Names are joined without a gap, so a second effect playing by mistake gives a string that
  // equals no expected name.
  std::string Effects() const {
    std::string playing;
    for (auto* effect : hero->GetAllInChildren<Particles>())
      if (effect->IsPlaying()) playing += effect->node->name;
    return playing;
  }
};

}  // namespace

TEST_CASE("experience, coins and souls are pulled from afar, other orbs only from nearby") {
  using enum ResourceType;
  // A coin orb plays the common effect; the coin effect belongs to the gold item below. Wood has
  // none even when it is taken.
  const std::tuple<ResourceType, Vec3, bool, std::string> cases[] = {{EXP, inReach, true, "vfxCollected"},
                                                                     {COIN, inReach, true, "vfxCollected"},
                                                                     {SOUL, inReach, true, "vfxSoulCollected"},
                                                                     {EXP, nearby, true, "vfxCollected"},
                                                                     {EXP, {5, 0, 0}, false, ""},
                                                                     {WOOD, inReach, false, ""},
                                                                     {HP, inReach, false, ""},
                                                                     {WOOD, nearby, true, ""}};
  for (auto& [type, place, isTaken, effect] : cases) {
    INFO(int(type), " at ", place.x);
    Collector game;
    ResourceOrbController& orb = game.Drop(type, place);
    game.Pass(0.8f);
    CHECK(!orb.IsFollowing());  // it still bounces
    game.Pass(2);
    CHECK(orb.node->IsActive() == !isTaken);
    CHECK(game.Effects() == effect);
  }
}

TEST_CASE("items act at a touch; drops and chests fly to the hero") {
  Collector game;
  int arrivals = 0;
  std::string effect = "vfxSoulCollected";
  SUBCASE("gold") {
    // Of 25.9 only the whole 25 counts. The chest at 3 m must stay untouched, or the sum would be
    // 125.
    game.Put<BattleItem>(nearby, R"({"battleItemType": "GoldChest", "itemData": {"amountBuff": 25.9}})");
    game.Put<BattleItem>(inReach, R"({"battleItemType": "GoldChest", "itemData": {"amountBuff": 100}})");
    game.Pass(1);
    CHECK(RoguelikeSystem::instance->goldCollected == 25);
    effect = "vfxCoinCollected";
  }
  SUBCASE("levels") {
    game.Put<BattleItem>(nearby, R"({"battleItemType": "LevelUpPoint", "itemData": {"amountBuff": 2}})");
    game.Pass(1);
    CHECK(RoguelikeSystem::instance->Level() == 2);
    effect = "vfxCollected";
  }
  SUBCASE("a drop and a chest") {
    game.Put<ItemDropInMap>(nearby).onComplete = [&](ItemDropInMap&) { ++arrivals; };
    game.Put<Chest>(nearby).onComplete = [&] { ++arrivals; };
    game.Pass(1);
    CHECK(arrivals == 2);
  }
  CHECK(game.Effects() == effect);
}

TEST_CASE("nothing is collected unless the battle plays; what was touched before counts then") {
  Collector game;
  // Neither piece of loot moves later, so no new touch begins once the battle plays: what is
  // collected then must come from a touch made while loading.
  game.battle->ChangeGameState(BattleState::LOADING);
  auto& orb = game.Drop(ResourceType::COIN, nearby);
  auto& chest = game.Put<Chest>(nearby);
  game.Pass(3);
  CHECK(orb.node->IsActive());
  CHECK(chest.node->IsActive());
  game.battle->ChangeGameState(BattleState::PLAYING);
  game.Pass(1);
  CHECK(!orb.node->IsActive());
  CHECK(!chest.node->IsActive());
}

TEST_CASE("an orb whose hero is gone waits for another") {
  Collector game;
  // At 8 m the orb is out of reach, so only FollowEndGame can set it moving.
  auto& orb = game.Drop(ResourceType::COIN, {8, 0, 0});
  Node* other = NewNode("Other hero");
  orb.FollowEndGame(*other);
  game.Frame();
  Destroy(other);
  game.Pass(1);
  CHECK(RoguelikeSystem::instance->goldCollected == 0);
  // Now the orb is about 3 m away, within the reach of 4.
  game.hero->SetPosition({5, 0, 0});
  game.Pass(1);
  CHECK(RoguelikeSystem::instance->goldCollected == 1);
}

TEST_CASE("bonuses to the reach don't add up, but victories do") {
  Collector game;
  game.collect->IncreaseRange(1.5f);
  game.collect->IncreaseRange(1.5f);
  // 4 x 1.5 = 6; if the bonuses added up, the second call would make it 9.
  CHECK(game.wide->Radius() == 6);
  game.collect->SetBigRangeWhenVictory();
  game.collect->SetBigRangeWhenVictory();
  // From 6 to 150 is a factor of 25 over two calls, so the second victory builds on the first.
  CHECK(game.wide->Radius() == 150);
}
