/*
 * Plays the crystal defence and checks how its waves come, what counts as a loss and whether a
 * failed start can be repeated. Most tests enter a trial stage through Begin, which stuns the
 * heroes so that only the tower shoots, and then deal damage and kills by hand instead of waiting
 * for a fight. Time has to run between such a blow and the check of its outcome, as the game
 * notices it in its own updates.
 */
#include "game/buildings/towers/base_tower.h"
#include "game/buildings/towers/main_defender_tower.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/data/service_container.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/defender_game_state.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "tests/drivers/fights/mode_runs.h"
#include "tests/engine/expected_errors.h"
#include "tests/sessions/trial_run.h"

using namespace Varnholt;

namespace {

// State and Crystal look up their object at each call and dereference it unchecked, so Begin has
// to come first.
struct Defence : TrialRun {
  void Begin() {
    Enter("trial_defence trial_boss_stage");
    for (const auto& hero : Battle::ListHeroesAll()) hero->IsStunned = true;  // they leave it to the tower
  }
  static DefenderGameState& State() { return *Find<DefenderGameState>(); }
  static BaseBuilding& Crystal() { return *Find<MainDefenderTower>(); }
  // The caller keeps the Task and waits for it, because the monster is set up only after its
  // spawning is done. The key is taken by value: the coroutine needs it beyond the call.
  static Task<> Send(std::string key) {
    BaseMonster& monster = *(co_await EnemySpawner::instance->SpawnEnemy(key, true))->Get<BaseMonster>();
    monster.InitOnSpawn({0, 0, 15}, LookRotation(-forward));
    const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(monster.id, 10);
    monster.Init(false, 10, nullptr, {}, nullptr, true, &*stats);
    monster.ChangeState(monster.forwardDefenderState.Get());
  }
  static bool HasCome() { return !Battle::instance->listMonsters.empty(); }
};

}  // namespace

TEST_CASE_FIXTURE(Defence,
                  "waves march on what is defended, step by step, and a tower of the squad's own shoots them") {
  Begin();
  CHECK(Crystal().GetMaxHP() == 5000);
  const float ofTower = Find<BaseTower>()->GetMaxHP();
  Crystal().CheckTakeDamage(2500, true, false, nullptr);
  // Both towers count as one sum. Had the tower 5000 as well, 2500 + 5000 of 10000 would be left,
  // which is 75 percent.
  CHECK(State().GetTowerHpLeft() == doctest::Approx(100 * (2500 + ofTower) / (5000 + ofTower)));

  TimeUntil(HasCome);
  const Ref<BaseMonster> first = Battle::instance->listMonsters[0];
  // The monster may be dead and gone before its wound is seen, so an empty Ref counts as a hit
  // too.
  TimeUntil([&] { return !first || first->characterHeath->GetCurrentHpPercentage() < 1; });
  KillMonsters();
  CHECK(State().currentStep == 1);
  const double pause = TimeUntil(HasCome);
  // Measured from the death of the first wave to the arrival of the second.
  CHECK(pause > 10.5);
  CHECK(pause < 13);
  KillMonsters();
  CHECK(Battle::IsNewEndGame());
  game.RunFor(0.5);
  CHECK(State().listTowers.size() == 2);
  for (const auto& hero : Battle::ListHeroesAll()) hero->IsStunned = false;
  game.Do("fight stage 90");
}

TEST_CASE_FIXTURE(Defence, "between two waves the learned cards stand under the one that the battle shows") {
  Begin();
  // The manager and, further down, the battle mode are set by hand, so that the trial stage shows
  // the wave as the real mode does.
  NewNode("defence")->Add<DefenderModeManager>()->state = &State();
  TimeUntil(HasCome);
  KillMonsters();
  Battle::instance->battleMode = BattleMode::Defender;
  game.Do("see Wave: 1/2\ntap PauseButton\nwait Resume 2\npass 0.6\ntap LearnedCards\npass 0.6\nsee Wave 1");
}

TEST_CASE_FIXTURE(Defence, "a defence is lost with the last that was defended, also between two waves") {
  Begin();
  // The loss of the tower alone must not end the battle, as the crystal still stands.
  Find<BaseTower>()->Remove(true);
  game.RunFor(0.2);
  CHECK(!Battle::IsGameOver());
  // Far more than the crystal's 5000, so one blow is enough.
  Crystal().CheckTakeDamage(1e6f, true, false, nullptr);
  game.RunFor(0.2);
  CHECK(Battle::IsGameOver());
  game.Do("wait Defeat 10");
}

TEST_CASE_FIXTURE(Defence, "a crystal that falls to the last blow of the last wave is lost") {
  Begin();
  Find<BaseTower>()->Remove(true);
  TimeUntil(HasCome);
  KillMonsters();
  TimeUntil(HasCome);
  // The crystal falls before the last monsters do: a field without enemies must not turn the loss
  // into a win.
  Crystal().CheckTakeDamage(1e6f, true, false, nullptr);
  KillMonsters();
  game.RunFor(0.2);
  CHECK(Battle::IsGameOver());
  CHECK(State().currentStep == 1);  // what was held is paid
}

TEST_CASE_FIXTURE(Defence, "whoever marches on the crystal can crack it") {
  Begin();
  State().StopAllRoutines();  // no wave comes
  MoveSquad({0, 0, -21});
  // With the tower gone and the squad moved away, nobody shoots the comers and the crystal is what
  // is left to attack.
  Find<BaseTower>()->Remove(true);
  for (const char* kind :
       {"dancing_bone", "bone_soldier", "bone_archer",     "assassin", "bone_brute",      "chopping_bone",
        "cross_bone",   "sand_blader",  "sandworm",        "footman",  "crossbowman",     "steel_slime",
        "slime",        "ice_slime",    "large_ice_slime", "kaboone",  "kaboone_thrower", "lich",
        "crab_captain", "stranger",     "shaman",          "rhino"}) {
    INFO(std::string(kind));
    // Each kind has to find a whole crystal, or the damage done by the one before would pass for
    // its own.
    Crystal().Revoke();
    const Task<> coming = Send("monsters/" + std::string(kind));
    REQUIRE(game.RunUntil([&] { return coming.IsDone(); }, 10));
    const double begin = Time::Game();
    // Gives up after 20 seconds of game time, so that a kind which does no harm fails at the check
    // below, under its name.
    TimeUntil([&] { return Crystal().CurrentHealth() < Crystal().GetMaxHP() || Time::Game() > begin + 20; });
    CHECK(Crystal().CurrentHealth() < Crystal().GetMaxHP());
    while (HasCome()) KillMonsters(), game.RunFor(1);  // slimes leave smaller ones
  }
}

TEST_CASE("when a round of the crystal defence can't be had, the player may try again") {
  ExpectError("while the battle loaded");
  AllowError("nowhere");
  Testbed game("--player challenger --size 54x96");
  game.Do("frame-rate 20\nwait Heroes 60\npass 1");
  std::string& map = ServiceContainer::instance->defenderData->defenderRoundDatas.at(3).mapName;
  // The true name is kept and put back before the second try, which would otherwise fail like the
  // first.
  const std::string real = std::exchange(map, "nowhere");
  EnterLevel(game, "defence", 1);
  game.Do("fight until Try again 60\npass 2");
  ServiceContainer::instance->defenderData->defenderRoundDatas.at(3).mapName = real;
  game.Do("tap Try again\nawait fight 60");
  // A state left over from the failed try would make two.
  CHECK(FindAll<DefenderGameState>().size() == 1);
}
