/*
 * Checks the captain's bubbles in two ways: through a real attack, to measure the directions in
 * which they leave, and with a single bubble set up by hand, to measure its burst. The second way
 * needs the bubble's owner, speed and reach to be set before time runs.
 */
#include "game/monsters/crabs/crab_captain.h"

#include "game/monsters/crabs/crab_captain_bubble_attack.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

static const char* const captainKey = "monsters/crab_captain";

TEST_CASE("bubbles fan out around the way that the captain looks") {
  // Neighbours are 45 degrees apart and the fan is centred on 0, so two bubbles leave at -22.5 and
  // 22.5.
  const std::pair<int, std::vector<float>> fans[] = {{1, {0}}, {2, {-22.5f, 22.5f}}, {3, {-45, 0, 45}}};
  for (const auto& [number, expected] : fans) {
    MonsterArena arena;
    // The number is written into the asset itself, so this has to come before Spawn copies it.
    FromValue(TypeOf<CrabCaptain>(), GetAsset<Node>(captainKey).Get<CrabCaptain>(),
              Value::Table{{"numberOfBubbles", number}});
    arena.Hero();
    arena.Spawn(captainKey, {0, 0, 1.9f});
    REQUIRE(arena.Within(4, [] { return !FindAll<CrabCaptainBubbleAttack>().empty(); }));
    std::vector<float> angles;
    for (const CrabCaptainBubbleAttack* bubble : FindAll<CrabCaptainBubbleAttack>()) {
      const Vec3 way = bubble->node->Forward();
      angles.push_back(std::round(glm::degrees(std::atan2(-way.x, -way.z)) * 10) / 10);  // he looks towards -z
    }
    CHECK(angles == expected);
  }
}

TEST_CASE("a bubble bursts after five metres: whoever is near is hurt and stunned, unless its captain is gone") {
  for (bool isOwned : {true, false}) {
    MonsterArena arena;
    TestUnit &near = arena.Hero({0.8f, 0, 5}), &far = arena.Hero({2.5f, 0, 5});
    auto& captain = static_cast<CrabCaptain&>(arena.Spawn(captainKey, {0, 0, -12}));
    Ref<CrabCaptainBubbleAttack> bubble = Copy(GetAsset<Node>("monsters/crabs/bubble"))->Get<CrabCaptainBubbleAttack>();
    bubble->SetData(1, &captain, nullptr);
    bubble->SetDataBubble(1, 1);
    bubble->SetMove(5);
    bubble->SetMaxDistanceMove(5);
    if (!isOwned) Destroy(captain.node);
    // Five metres at a speed of 5 take one second.
    CHECK(TimeUntil(arena, [&] { return !bubble; }) == About(1));
    CHECK(near.IsStunned == isOwned);
    CHECK(near.Hp() == (isOwned ? 990 : 1000));
    CHECK(far.Hp() == 1000);
    arena.Pass(1.1f);
    CHECK(!near.IsStunned);
  }
}
