#include "engine/particles/particles.h"
#include "engine/scenes/lookup.h"
#include "game/combat/attacks/attack_box.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("whenever a monster is killed, its next life fights like its first, and nothing of it stays behind") {
  for (std::string key : {"monsters/rhino", "monsters/sand_blader", "monsters/sandworm", "monsters/stranger"}) {
    CAPTURE(key);
    MonsterArena arena;
    TestUnit& hero = arena.Hero();
    const size_t shownBefore = FindAll<Particles>(false).size();
    BaseMonster& monster = arena.Spawn(key.c_str(), {0, 0, 5});
    for (float moment : {0.2f, 0.7f, 1.2f, 1.7f, 2.2f, 2.6f, 3.2f, 4.0f, 5.0f}) {
      CAPTURE(moment);
      arena.Pass(moment);
      hero.node->SetPosition(Vec3(0));
      arena.NextLife(monster, {0, 0, 5});
      CHECK((monster.CanThink() || monster.IsPlaced()));
      CHECK(FindAll<AOEIndicator>(false).empty());
    }
    const float hp = hero.Hp();
    CHECK(arena.Within(6, [&] { return hero.Hp() < hp; }));
    monster.CallEndGame();
    arena.Pass(4);
    CHECK(FindAll<AttackBox>(false).empty());
    CHECK(FindAll<Particles>(false).size() == shownBefore);
  }
}
