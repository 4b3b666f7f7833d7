/*
 * Kills each kind of monster at random moments of many lives, and checks that the same body
 * returns fit to fight and that no marks, attacks or particles pile up. The hero is healed and put
 * back in each round, so that the lives start alike and he outlasts them.
 */
#include "engine/particles/particles.h"
#include "engine/random/random.h"
#include "engine/scenes/lookup.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/drivers/few_or_many.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

constexpr const char* kinds[] = {"chopping_bone",   "cross_bone", "footman",  "crossbowman",  "kaboone",
                                 "kaboone_thrower", "harpy",      "lich",     "crab_captain", "rhino",
                                 "sand_blader",     "sandworm",   "stranger", "rhino_boss",   "dancing_bone_boss"};

TEST_CASE("whenever a monster is killed, its next life fights like its first, and nothing of it stays behind") {
  for (const std::string kind : kinds) {
    CAPTURE(kind);
    MonsterArena arena;
    VFXPoolManager::InstanceSafe()->Register(&GetAsset<VFXPoolItemSO>("box_effects"));
    TestUnit& hero = arena.Hero();
    const std::string key = "monsters/" + kind;
    // Counted before the monster comes, so particles of the arena itself aren't blamed on it.
    const size_t shownBefore = FindAll<Particles>(false).size();
    Ref<BaseMonster> monster = &arena.Spawn(key.c_str(), {0, 0, 5});
    RandomSource moments;
    for (int life = FewOrMany(8, 100); life > 0; --life) {
      const float moment = moments.Float(0.1f, 6);
      // Captured so that a failure reports the moment of the kill.
      CAPTURE(moment);
      arena.Pass(moment);
      hero.node->SetPosition(Vec3(0));
      hero.characterHeath->hp = hero.characterHeath->maxHp;
      // The check itself kills, and does so again for a monster that has got up, until the body is
      // inactive.
      REQUIRE(arena.Within(12, [&] {
        if (!monster->IsDead()) monster->ChangeToDead(DeathType::Critical);  // some get up once
        return !monster->node->IsActive();
      }));
      arena.Pass(1);  // what flies and burns ends
      CHECK(FindAll<AOEIndicator>(false).empty());
      REQUIRE(&arena.Spawn(key.c_str(), {0, 0, 5}) == monster);
      CHECK((monster->CanThink() || monster->IsPlaced()));
    }
    const float hp = hero.Hp();
    // The last life isn't cut short, and has to show that the monster can still hurt the hero.
    CHECK(arena.Within(10, [&] { return hero.Hp() < hp; }));
    monster->CallEndGame();
    arena.Pass(5);
    CHECK(FindAll<AttackBox>(false).empty());
    CHECK(FindAll<Particles>(false).size() == shownBefore);
  }
}
