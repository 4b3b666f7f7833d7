/*
 * Wears one set effect at a time and measures what it does to monsters standing at chosen places.
 * The arena's blow carries no damage of its own, so the health a monster loses comes from the
 * effect alone, and a rate of 2 shows as 200 lost. Effects with a rate are set off by striking,
 * those with an active rate by suffering a hit. Time then has to pass, since many of them land
 * later, and several tests also look for nodes that should have gone by the end.
 */
#include "game/battle/loot/resource_orb_controller.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/projectiles/stone_shards_attack.h"
#include "game/gear/sets/chain_lightning.h"
#include "game/gear/sets/get_hit_effects.h"
#include "game/gear/sets/hit_rate_effects.h"
#include "game/gear/sets/tornado.h"
#include "game/gear/sets/tsunami.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/gear/sets/set_arena.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("lightning jumps on, weaker each time, and strikes nobody twice") {
  SetArena arena;
  std::vector<Ref<BaseMonster>> row;
  for (float z : {2, 5, 8, 11, 30}) row.emplace_back(&arena.Put({0, 0, z}));
  // The monsters stand 3 apart, inside the radius of 4. Each jump keeps 80 percent, so 200 becomes
  // 160 and then 128, and the limit of three targets leaves the fourth untouched.
  arena.Wear<ChainLightning>(R"({"rate": 1, "rateDmg": 2, "numTarget": 3, "dmgReductionPerUnit": 0.2, "radius": 4})");
  arena.Strike(*row[0]);
  CHECK(arena.Lost(*row[0]) == 200);
  arena.Pass(1);
  CHECK(std::array{arena.Lost(*row[0]), arena.Lost(*row[1]), arena.Lost(*row[2]), arena.Lost(*row[3])} ==
        std::array{200.0f, 160.0f, 128.0f, 0.0f});
  // This one stands 19 away from its nearest neighbour. Lightning that came back to it for want of
  // others would take more than 200.
  arena.Strike(*row[4]);
  arena.Pass(1);
  CHECK(arena.Lost(*row[4]) == 200);
  CHECK_FALSE(FindNode("lightning(Clone)"));
  CHECK_FALSE(FindNode("lightning_impact(Clone)"));
}

TEST_CASE("a blow and the lightning that it calls kill once") {
  SetArena arena;
  BaseMonster &struck = arena.Put({0, 0, 2}), &next = arena.Put({0, 0, 4});
  arena.Wear<ChainLightning>(R"({"rate": 1, "rateDmg": 20, "numTarget": 2, "radius": 4})");
  auto& counter = *arena.hero->node->Add<KillCounter>();
  // The counter takes over the mask and tag of the logic it replaces, so that it picks the same
  // targets.
  counter.targetLayerMask = arena.hero->characterAttackLogic->targetLayerMask;
  counter.targetTag = arena.hero->characterAttackLogic->targetTag;
  arena.hero->characterAttackLogic = &counter;
  // A rate of 20 means 2000 damage against 1000 health. The lightning strikes while the blow is
  // still being dealt, so both could claim the same death, and only one kill may be counted. The
  // neighbour falls later and makes the second.
  counter.CauseNormalAttack(*struck.node, 0);
  CHECK(struck.IsDead());
  CHECK(counter.kills == 1);
  arena.Pass(1);
  CHECK(next.IsDead());
  CHECK(counter.kills == 2);
}

TEST_CASE("a meteor hurts whoever is still there") {
  SetArena arena;
  arena.Wear<Meteor>(R"({"rate": 1, "rateDmg": 3})");
  BaseMonster &stays = arena.Put({0, 0, 3}), &goes = arena.Put({4, 0, 3}), &beside = arena.Put({0, 0, 4});
  arena.Strike(stays), arena.Strike(goes);
  arena.Frame();
  // He steps 1.2 aside after the meteor was called. It keeps to its place and misses him, and the
  // monster 1 away from the other meteor's target loses nothing either.
  goes.node->SetPosition({5.2f, 0, 3});
  arena.Pass(1);
  CHECK(std::array{arena.Lost(stays), arena.Lost(goes), arena.Lost(beside)} == std::array{300.0f, 0.0f, 0.0f});
  arena.Pass(2);
  CHECK_FALSE(FindNode("meteor(Clone)"));
  CHECK_FALSE(FindNode("meteor_burst(Clone)"));
}

TEST_CASE("thunder stuns by rank, and spares who died before it") {
  SetArena arena;
  arena.Wear<ThunderBolt>(R"({"rate": 1, "duration": 2})");
  // A duration of 2 is kept in full by the lower two ranks, halved for an elite and cut to three
  // quarters for a boss.
  for (auto [type, seconds] : {std::pair(MonsterType::Creep, 2.0),
                               {MonsterType::Mega, 2.0},
                               {MonsterType::Elite, 1.0},
                               {MonsterType::Boss, 1.5}}) {
    BaseMonster& monster = arena.Put({0, 0, 3}, type);
    arena.Strike(monster);
    CHECK(TimeUntil(arena, [&] { return monster.IsStunned; }) == About(0.2));
    CHECK(TimeUntil(arena, [&] { return !monster.IsStunned; }) == About(seconds));
    // The bolt needs about 0.2 seconds to land, so he is dead before it does, and half a second is
    // enough to see that it leaves him alone.
    arena.Strike(monster);
    monster.ChangeToDead(DeathType::Normal);
    arena.Pass(0.5f);
    CHECK_FALSE(monster.IsStunned);
    DestroyNow(monster.node);
  }
  CHECK_FALSE(FindNode("thunder(Clone)"));
}

TEST_CASE("roots hold one at once, and some of its neighbours a moment later") {
  SetArena arena;
  // Equal bounds take chance out of the count: it is always three. Four neighbours lie within the
  // radius of 3, and the one at 9 is out of reach.
  arena.Wear<Sprout>(R"({"rate": 1, "duration": 2, "radius": 3, "minNumTarget": 3, "maxNumTarget": 3})");
  std::vector<Ref<BaseMonster>> crowd;
  for (float x : {0, 1, 2, -1, -2, 9}) crowd.emplace_back(&arena.Put({x, 0, 3}));
  auto rooted = [&] {
    // Both signs have to be there, the speed of zero and the roots on the node, so that neither
    // outlives the other unnoticed.
    return std::ranges::count_if(crowd, [](const auto& one) {
      return one->characterStasController->GetSlowVal() == 0 && one->node->FindChild("roots(Clone)");
    });
  };
  arena.Strike(*crowd[0]);
  CHECK(rooted() == 1);
  arena.Pass(0.25f);
  CHECK(rooted() == 1);
  arena.Pass(0.1f);
  CHECK(rooted() == 3);  // the first has a place in the count
  CHECK(crowd[5]->characterStasController->GetSlowVal() == 1);
  // The last neighbours were caught at 0.35 seconds at the latest, so their 2 seconds are over by
  // now.
  arena.Pass(2);
  CHECK(rooted() == 0);
}

namespace {

/// A wave is on its way, and all of them are in it.
class Flood : public SetArena {
public:
  // These are placed once the base class has built the ground, and before the constructor's body
  // sends the wave.
  BaseMonster &small = Put({0, 0, 3}), &large = Put({1.5f, 0, 3}, MonsterType::Boss);

  Flood() {
    Wear<Tsunami>(R"({"rate": 1, "speed": 10})");
    Strike(small);
    Pass(0.2f);
    REQUIRE((IsHeld(small) && IsHeld(large)));
  }
  static bool IsHeld(const BaseMonster& monster) {
    // A wave stuns and blocks knockback together. Asking about one monster therefore also checks
    // that the two states agree, at whatever moment a test asks.
    const bool isStunned = monster.IsStunned, isBlocked = monster.knockbackComponent->IsBlockKnockback();
    CHECK(isStunned == isBlocked);
    return isStunned;
  }
};

}  // namespace

TEST_CASE("a wave carries the small to the shore, and holds the large until it has gone") {
  Flood flood;
  flood.Pass(1);
  CHECK(flood.IsHeld(flood.large));
  CHECK(flood.large.Position().z == Approx(3));
  // At speed 10 he travels about 10 in this second, starting near 3.
  CHECK(flood.small.Position().z > 12);
  // The wait itself moves the game on to the moment when he is let go, and the checks below
  // describe that moment.
  CHECK(TimeUntil(flood, [&] { return !flood.small.IsStunned; }) < 1);
  CHECK(flood.small.Position().z > 18);
  CHECK_FALSE(flood.IsHeld(flood.large));
  CHECK(flood.Lost(flood.small) == 0);
  flood.Pass(1);
  CHECK_FALSE(flood.large.characterVisual->stunVFX->ActiveSelf());
  flood.large.Stun(2);  // nothing of the old one cuts it short
  flood.Pass(1.9f);
  CHECK(flood.large.IsStunned);
}

TEST_CASE("whoever is in a wave is free when it ends with its stage, and when he comes again") {
  Flood flood;
  SUBCASE("the stage") {
    // The wave goes before it reaches its end, so its removal has to free whoever it still holds.
    DestroyNow(FindNode("wave(Clone)"));
    flood.Frame(2);
  }
  SUBCASE("his death") {
    for (BaseMonster* monster : {&flood.small, &flood.large}) {
      monster->ChangeToDead(DeathType::Normal);
      monster->node->SetActive(false);
      monster->ResetForReuse();
      // Both come back far behind the wave, as a reused monster does. If it still carried the
      // small one at speed 10, half a second would take him to about -5, well past the bound of
      // -9.
      monster->InitOnSpawn({0, 0, -10}, LookRotation(forward));
    }
    flood.Pass(0.5f);
    CHECK(flood.small.Position().z < -9);
  }
  CHECK_FALSE(flood.IsHeld(flood.small));
  CHECK_FALSE(flood.IsHeld(flood.large));
}

TEST_CASE("gold and souls come in a pack for each level, in five orbs at most") {
  SetArena arena;
  BaseMonster& monster = arena.Put({0, 0, 3});
  const RoguelikeSystem& loot = *RoguelikeSystem::instance;
  struct Row {
    int level, amount;
    Floats orbs;
  };
  // The level multiplies the amount. Up to five packs lie as they are: level 3 gives three orbs of
  // 10. Beyond that the sum is shared among five, so 7 times 10 gives 14 each, and 8 times 9 is
  // 72, where the last orb takes the remainder: 14 four times and then 16. Level 0 drops nothing.
  for (const Row& row :
       {Row{3, 10, {10, 10, 10}}, {7, 10, {14, 14, 14, 14, 14}}, {8, 9, {14, 14, 14, 14, 16}}, {0, 10, {}}})
    for (ResourceType type : {ResourceType::COIN, ResourceType::SOUL}) {
      const std::string fields = R"({"rate": 1, "numPack": 1, "amountPerPack": )" + std::to_string(row.amount) + "}";
      // The two calls return different types, and the casts to void let them share one conditional
      // expression.
      type == ResourceType::COIN ? void(arena.Wear<GoldDrop>(fields)) : void(arena.Wear<SoulDrop>(fields));
      arena.hero->level = row.level;
      // Orbs of earlier rows still lie on the map, so only those added after this index belong to
      // the blow.
      const size_t before = loot.listOrbInMap.size();
      arena.Strike(monster);
      Floats orbs;
      for (size_t i = before; i < loot.listOrbInMap.size(); ++i) {
        CHECK(loot.listOrbInMap[i]->resourceType == type);
        orbs.push_back(loot.listOrbInMap[i]->val);
      }
      CHECK(orbs == row.orbs);
    }
}

TEST_CASE("hits go back for a while") {
  SetArena arena;
  BaseMonster& monster = arena.Put({0, 0, 3});
  arena.Wear<ReflectDamage>(R"({"rateActiveEffect": 1, "coolDown": 9, "timeActive": 2, "reflectDamageNormal": 0.5})");
  const std::string mirrors = "mirrors(Clone)";
  CHECK_FALSE(arena.Shows(mirrors));
  arena.Suffer(&monster);
  CHECK(arena.Shows(mirrors));
  const float hp = arena.Hp();
  // The first hit raised the mirrors, and this one meets them. He loses nothing, and the attacker
  // loses 50, which cannot be half of a hit of 1: the share is taken from a strength of 100.
  arena.Suffer(&monster);
  CHECK(arena.Hp() == hp);
  CHECK(arena.Lost(monster) == 50);
  SUBCASE("until their time is over") { arena.Pass(2.1f); }
  // A revival may leave him immortal, which would hide the point of health that the last hit must
  // cost.
  SUBCASE("until he falls") { arena.Hit(5000), arena.hero->Revival(1), arena.hero->isImmortal = false; }
  CHECK_FALSE(arena.Shows(mirrors));
  const float left = arena.Hp();
  arena.Hit(1, nullptr);
  CHECK(arena.Hp() == left - 1);
}

TEST_CASE("a spirit and stones find the attacker, if there is one") {
  SetArena arena;
  BaseMonster &attacker = arena.Put({0, 0, 4}), &behind = arena.Put({0, 0, -2});
  SUBCASE("spirit") {
    arena.Wear<SpiritEcho>(
        R"({"rateActiveEffect": 1, "coolDown": 5, "rateDmg": 2, "rateSlowDown": 0.5, "timeSlowDown": 2, "speedMove": 10})");
    arena.Suffer(&attacker);
    CHECK(arena.Within(3, [&] { return arena.Lost(attacker) == 200; }));
    CHECK(attacker.characterStasController->GetSlowVal() == 0.5f);
  }
  SUBCASE("stones") {
    arena.Wear<StoneShards>(
        R"({"rateActiveEffect": 1, "coolDown": 5, "rateDmg": 2, "minStone": 2, "maxStone": 2, "speedMove": 20,
            "maxDistanceReflect": 3})");
    arena.Suffer(&attacker);
    CHECK(FindAll<StoneShardsAttack>().size() == 2);
    arena.Pass(2);
    // Two stones at 200 each: one hit for either monster, though they stand on opposite sides of
    // him.
    CHECK(arena.Lost(attacker) == 200);
    CHECK(arena.Lost(behind) == 200);
  }
  SUBCASE("those of a quarryman, on all sides") {
    arena.WearKnown<StoneShards>("stone_shards", R"({"rateActiveEffect": 1, "minStone": 5})");
    arena.Suffer(&attacker);
    // For example, five stones spread evenly from the attacker's direction fly at 0, 72, 144, 216
    // and 288 degrees, and the first, second and last of them have a part that points ahead.
    const auto fliesAhead = [](const StoneShardsAttack* stone) { return stone->node->Forward().z > 0; };
    CHECK(std::ranges::count_if(FindAll<StoneShardsAttack>(), fliesAhead) == 3);
  }
  // This outlasts the cooldown of 5, so that the hits below are able to set off the effect again.
  arena.Pass(5);
  // Holds on to the monster, which is named as the attacker once more after its node was
  // destroyed.
  Ref<BaseMonster> gone = &attacker;
  arena.Suffer(nullptr);
  Destroy(attacker.node);
  arena.Suffer(&attacker);
  CHECK(FindAll<AttackBox>().empty());
}

TEST_CASE("a whirlwind goes with its hero and pushes all away, unhurt") {
  SetArena arena;
  BaseMonster& monster = arena.Put({0, 0, 2});
  int hits = 0;  // many monsters answer them
  monster.AddEventGetHitEffect(&monster, [&](IDamageable*) { ++hits; });
  arena.Wear<Tornado>(R"({"rateActiveEffect": 1, "coolDown": 9, "timeScale": 0.2, "maxScale": 1, "timeLive": 2})");
  arena.Suffer(nullptr);
  // He is pushed from 2 to beyond 2.8 without a single hit event, so the push must not pass
  // through the damage code.
  arena.Pass(1.5f);
  CHECK(monster.Position().z > 2.8f);
  CHECK(hits == 0);
  arena.hero->node->SetPosition({8, 0, 0});
  arena.Frame(2);
  const Node* whirlwind = FindNode("whirlwind(Clone)");
  REQUIRE(whirlwind);
  CHECK(whirlwind->Position().x == Approx(8));
  // Together with the 1.5 seconds before, this exceeds the lifetime of 2.
  arena.Pass(0.6f);
  CHECK_FALSE(FindNode("whirlwind(Clone)"));
}

TEST_CASE("what is on its way when its hero goes hurts nobody") {
  SetArena arena;
  BaseMonster& monster = arena.Put({0, 0, 3});
  arena.Put({1, 0, 3});
  SUBCASE("meteor") { arena.Wear<Meteor>(R"({"rate": 1, "rateDmg": 3})"); }
  SUBCASE("roots") {
    arena.Wear<Sprout>(R"({"rate": 1, "duration": 2, "radius": 3, "minNumTarget": 3, "maxNumTarget": 3})");
  }
  SUBCASE("spirit") {
    arena.Wear<SpiritEcho>(R"({"rateActiveEffect": 1, "rateDmg": 2, "timeSlowDown": 2, "speedMove": 10})");
  }
  SUBCASE("stones") {
    arena.Wear<StoneShards>(R"({"rateActiveEffect": 1, "rateDmg": 2, "minStone": 2, "maxStone": 2, "speedMove": 20,
                                "maxDistanceReflect": 3})");
  }
  SUBCASE("whirlwind") {
    arena.Wear<Tornado>(R"({"rateActiveEffect": 1, "timeScale": 0.2, "maxScale": 1, "timeLive": 0.5})");
  }
  SUBCASE("wave") { arena.Wear<Tsunami>(R"({"rate": 1, "speed": 10})"); }
  // One blow and one hit taken set off either kind of effect, so the subcases need not say which
  // kind they wear.
  arena.Strike(monster);
  arena.Suffer(&monster);
  // He goes before any time has passed. In the second that follows, whatever the effect still had
  // planned runs without him.
  Destroy(arena.hero->node);
  arena.Pass(1);
  CHECK(arena.Lost(monster) == 0);
}
