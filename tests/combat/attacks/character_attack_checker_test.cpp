/*
 * Checks how a CharacterAttackChecker gathers candidates and picks one. Candidates enter through
 * physics frames or directly through AddTargetCanAttack; FindTargetAttack then chooses among them.
 * Distance, death and the right to be targeted are judged later than entry, so several tests
 * change a unit and ask again without running a frame.
 */
#include "game/data/saves/player_prefs_data.h"
#include "tests/combat/arena.h"
#include "tests/engine/data_folder.h"

using namespace Varnholt;

static CharacterAttackChecker& CheckerOf(TestUnit& unit) { return *unit.characterAttackLogic->attackChecker; }
static IDamageable* Choice(TestUnit& unit) { return CheckerOf(unit).FindTargetAttack(Vec3(0), AttackType::All); }

TEST_CASE("the nearest who can be attacked is chosen, of two the later one") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &first = arena.Monster({2, 0, 0});
  arena.Hero({1, 0, 0});
  // Lets the first monster be noticed before the second exists. Both are 2 away, so the order of
  // arrival decides.
  arena.Frame(2);
  TestUnit &second = arena.Monster({-2, 0, 0}), &far = arena.Monster({0, 0, 5});
  arena.Monster({0, 0, 7});
  arena.Frame(2);
  CHECK(Choice(hero) == &second);
  second.canBeTargeted = false;
  CHECK(Choice(hero) == &first);
  first.node->SetActive(false);
  CHECK(Choice(hero) == &far);
  Destroy(far.node);
  // The monster at 7 was out of reach from the start, and the comrade at 1 is no enemy.
  CHECK(!Choice(hero));
  second.canBeTargeted = true;
  CHECK(Choice(hero) == &second);
}

TEST_CASE("a hero's checker forgets who is far away, a monster's doesn't") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  arena.Frame(2);
  monster.node->SetPosition({0, 0, 10.9f});
  CHECK(CheckerOf(hero).CheckTargetInRange(&monster));
  // Somewhere between 10.9 and 11.5 the hero lets go. No frame runs here, so the query itself
  // measures the distance.
  monster.node->SetPosition({0, 0, 11.5f});
  CHECK(!CheckerOf(hero).CheckTargetInRange(&monster));
  CHECK(!Choice(hero));
  CHECK(!CheckerOf(hero).HasTargetInRange());
  CHECK(Choice(monster) == &hero);
}

TEST_CASE("candidates leave and die, and come back with a revival; each is told once, however often it came") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  CharacterAttackChecker& checker = CheckerOf(monster);
  std::string told;
  // The first callback tells that enemies are there, the second that there are none, so the string
  // records the order of changes.
  checker.Init(6, [&] { told += "!"; }, [&] { told += "."; });
  arena.Frame(2);
  hero.node->SetPosition({0, 0, -9});
  arena.Frame(2);
  CHECK(told == ".!.");

  // Adding the same hero three times must not leave three listeners on his death or revival, which
  // would repeat the signs below.
  for (int i = 0; i < 3; ++i) checker.ClearAllTarget(), checker.AddTargetCanAttack(&hero);
  told.clear();
  for (int i = 0; i < 2; ++i) hero.Dead(), hero.Revival(1);
  CHECK(told == ".!.!");

  // A second listener would bring it back here.
  checker.onDetectEnemies.Add([&] { checker.ClearAllTarget(); });
  told.clear();
  hero.Dead(), hero.Revival(1);
  CHECK(told == ".!");
}

TEST_CASE("a checker that waits for the battle or for its owner accepts nobody") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  CharacterAttackChecker& checker = CheckerOf(monster);
  const auto accepts = [&] {
    // Clearing first makes each call independent of the one before.
    return checker.ClearAllTarget(), checker.AddTargetCanAttack(&hero), checker.HasTargetInRange();
  };
  arena.battle->battleState = BattleState::LOADING;
  // Loading is no obstacle as long as checkFromStart is set; without it the checker waits for
  // PLAYING.
  CHECK(accepts());
  checker.checkFromStart = false;
  CHECK(!accepts());
  arena.battle->battleState = BattleState::PLAYING;
  checker.waitReadyDetect = true;
  CHECK(!accepts());
  checker.readyDetect = true;
  CHECK(accepts());
}

TEST_CASE("the first monster that a new player meets moves the tutorial on") {
  DataFolder folder;
  Arena arena;
  PlayerPrefsData::SetFtueStep("Battle", 1);
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  // A monster that finds a hero leaves the step at 1; it takes the hero's own checker to move it.
  CheckerOf(monster).AddTargetCanAttack(&hero);
  CHECK(PlayerPrefsData::GetFtueStep("Battle") == 1);
  CheckerOf(hero).AddTargetCanAttack(&monster);
  CHECK(PlayerPrefsData::GetFtueStep("Battle") == 2);
}
