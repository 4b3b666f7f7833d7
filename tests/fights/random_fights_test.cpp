/*
 * Plays runs of consecutive seeds through one RandomFights and turns each fault that Play returns
 * into a failed check naming its seed. That object carries its state from fight to fight, so a
 * failing seed may need the seeds before it to fail again. The long runs also read the counts in
 * seen, to show that chance has reached what they mean to test. Two further tests examine the
 * harness itself: one compares digests of repeated runs, the other does harm through meddle and
 * expects Play to report it.
 */
#include "tests/fights/random_fights.h"
#include "tests/engine/expected_errors.h"

#include <doctest/doctest.h>

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "tests/drivers/few_or_many.h"
#include "tests/trials/trial_waves.h"

using namespace Varnholt;

// FAIL_CHECK records a fault and goes on, so one bad fight doesn't keep the later seeds from being
// played.
static void PlaySeeds(RandomFights& fights, int first, int count) {
  for (int seed = first; seed < first + count; ++seed)
    for (const std::string& fault : fights.Play(seed).faults) FAIL_CHECK("fight ", seed, ": ", fault);
}

// With 250 fights a quarter the seeds meet without overlap: quarter 1 plays 1 to 250, quarter 4
// plays 751 to 1000. The counts gather over the whole quarter, so they are checked once at its
// end.
static void PlayQuarter(int quarter) {
  RandomFights fights;
  PlaySeeds(fights, quarter * 250 - 249, FewOrMany(50, 250));
  for (const char* what :
       {"card", "move", "effect", "monster slain", "hero fallen", "hero revived", "offer answered", "squad changed",
        "set of gear", "battle ended", "left in the middle", "unit examined", "monster examined"})
    CHECK_MESSAGE(fights.seen[what] >= FewOrMany(1, 15), std::string(what), " is too rare to be tested");
}

// Each has an entry of its own in CMakeLists.txt, so that they run side by side: ./test --long fights
TEST_CASE("a thousand random fights: 1" * doctest::skip()) { PlayQuarter(1); }
TEST_CASE("a thousand random fights: 2" * doctest::skip()) { PlayQuarter(2); }
TEST_CASE("a thousand random fights: 3" * doctest::skip()) { PlayQuarter(3); }
TEST_CASE("a thousand random fights: 4" * doctest::skip()) { PlayQuarter(4); }

TEST_CASE("random fights with bosses" * doctest::skip()) {
  RandomFights fights;
  fights.BringBosses();
  PlaySeeds(fights, 1, FewOrMany(15, 300));
}

// The seeds start at 5000, beyond the thousand of the quarters.
TEST_CASE("random fights have all their sounds") {
  RandomFights fights(true);
  PlaySeeds(fights, 5000, 15);
}

TEST_CASE("the same seeds give the same fights, blow for blow") {
  // Each call builds its own RandomFights, so that both runs from seed 1 have the same past: none.
  auto digests = [](int firstSeed) {
    RandomFights fights;
    std::vector<uint32_t> all;
    for (int i = 0; i < 20; ++i) all.push_back(fights.Play(firstSeed + i).digest);
    return all;
  };
  const std::vector<uint32_t> first = digests(1);
  // Other fights come between the two equal runs, so the last check would also notice something
  // they left behind. That they differ shows that the digest depends on the fights at all.
  CHECK(digests(100) != first);
  CHECK(digests(1) == first);
}

static void ForHeroes(void (*harm)(BaseHeroController&)) {
  for (const auto& hero : BattleController::ListHeroesAll()) harm(*hero);
}

// With no monster alive this harms nobody, and the loop over the seeds below has to try another
// fight.
static void ForMonsters(void (*harm)(BaseMonster&)) {
  for (const auto& monster : TrialWaves::Living()) harm(*monster);
}

TEST_CASE("the examination after a random fight finds what is wrong") {
  // Static, because the lambdas below become plain function pointers and so can't capture a local
  // variable.
  static const Quat ahead(1, 0, 0, 0);
  const std::pair<const char*, void (*)()> faults[] = {
      {"error: in a task",
       [] {
         // The co_return is not reached, but it makes the lambda a coroutine: the exception goes
         // to the task instead of straight out of meddle.
         []() -> Task<> {
           throw std::runtime_error("broken");
           co_return;
         }();
       }},
      {"the battle stands still", [] { Time::SetScale(0); }},
      {"_in_battle(Clone) stands still", [] { ForHeroes([](auto& hero) { hero.node->SetPosition({90, 0, 90}); }); }},
      {"(Clone) stands still", [] { ForMonsters([](auto& monster) { monster.isManualControl = true; }); }},
      {"shaman(Clone) is not in its pool", [] { EnemySpawner::instance->SpawnEnemy("monsters/shaman", true); }},
      {"box_impact(Clone) is not in its pool",
       [] { VFXPoolManager::SpawnVFXSafe(&GetAsset<Node>("combat/box_impact"), up)->SetActive(false); }},
      {"slash(Clone) is not in its pool",
       [] {
         PrefabPoolSpawner::instance->Spawn(GetAsset<Node>("heroes/arthur/slash").Get<AttackBox>(), up * 9.0f, ahead);
       }},
      {"burning(Clone) lies about", [] { Copy(GetAsset<Node>("combat/burning")); }},
      {"is still afflicted", [] { ForHeroes([](auto& hero) { hero.SlowDown(nullptr, 0.9f, 999); }); }},
      {"has the mortality 0, not 1", [] { ForHeroes([](auto& hero) { hero.isImmortal = true; }); }},
      {"has the size", [] { ForHeroes([](auto& hero) { hero.characterVisual->renderer->SetLocalScale(2); }); }},
      {"has the damage", [] { ForHeroes([](auto& hero) { hero.characterStasController->BuffAtkDmg(1.1f); }); }},
      {"has the speed", [] { ForHeroes([](auto& hero) { hero.characterStasController->IncreaseMoveSpd(0.1f); }); }},
      {"has the evasion", [] { ForHeroes([](auto& hero) { hero.SetBuffEvasion(0.2f); }); }},
      {"Collect is hidden on",
       [] { ForHeroes([](auto& hero) { hero.node->FindChild("Collect")->SetActive(false); }); }},
      {"unseen although alive", [] { ForHeroes([](auto& hero) { hero.characterVisual->DisableRenderer(); }); }},
      {"never comes to rest",
       [] { ForHeroes([](auto& hero) { hero.characterVisual->animatorControl->PauseAnimator(); }); }},
  };
  ExpectError("in a task: broken");
  RandomFights fights;
  for (auto [expected, meddle] : faults) {
    fights.meddle = meddle;
    bool isFound = false;
    // The step after each fight, the successful one included, sets the time scale back to 1, or
    // the entry that stops time would spoil the fights that follow.
    for (int seed = 1; seed <= 12 && !isFound; ++seed, Time::SetScale(1))  // some end before they come to it
      for (const std::string& fault : fights.Play(seed).faults) isFound |= fault.find(expected) != fault.npos;
    CHECK_MESSAGE(isFound, std::string(expected));
  }
}
