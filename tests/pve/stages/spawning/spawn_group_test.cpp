/*
 * Runs three spawn groups under one manager and checks when they come, when they stop and what the
 * battle design keeps of them. ThreeGroups builds them, lets each test alter them, switches them
 * on and starts the spawning; the tests then wait with UntilCome on the manager's tally and clear
 * monsters with Kill.
 */
#include "game/pve/stages/spawning/spawn_group.h"

#include "game/core/events/event_dispatcher.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// Three groups of two soldiers, each 20 s after the one before, or 2 s after that is cleared.
struct ThreeGroups : MonsterArena {
  Ref<SpawnGroupManager> manager;
  std::vector<Ref<SpawnGroup>> groups;
  int timesCleared = 0;

  explicit ThreeGroups(const std::function<void(SpawnGroup&)>& change = [](SpawnGroup&) {}) {
    Node* waves = NewNode("Waves");
    // Inactive until the groups are filled, so that no component starts on half-set fields.
    waves->SetActive(false);
    manager = waves->Add<SpawnGroupManager>();
    for (float time : {0, 20, 20}) {
      SpawnGroup& group = *groups.emplace_back(NewNode("Group", waves)->Add<SpawnGroup>());
      group.spawnEntries = {{AssetId<Node>(soldier)}};
      group.patches = {{{0, 5}, 2}};
      group.autoSpawnTime = time, group.spawnDelay = 2;
      change(group);
    }
    waves->SetActive(true);
    manager->onAllGroupCleared.Add([this] { ++timesCleared; });
    manager->StartSpawn();
  }

  std::vector<Ref<BaseMonster>> Living() const { return BattleController::instance->listMonsters; }
  double UntilCome(int count) {
    const double begin = Time::Game();
    // The tally counts arrivals and doesn't fall with deaths: after both of the first group are
    // killed, the second group makes it 4.
    REQUIRE(Within(30, [&] { return manager->GetTally().come == count; }));
    return Time::Game() - begin;
  }
  void Kill(int count) {
    // Reads the list anew each time, so a killed monster has to leave it at once, and no more may
    // be asked for than are living.
    for (; count > 0; --count) Living().front()->CallEndGame();
  }
};

}  // namespace

TEST_CASE("a group comes when its time is up or the one before it is cleared, whichever is first") {
  ThreeGroups stage;
  stage.UntilCome(2);
  stage.Kill(2);
  // The groups' spawnDelay of 2 s plus the manager's own delay; the 20 s of autoSpawnTime are cut
  // short.
  CHECK(stage.UntilCome(4) == doctest::Approx(2 + SpawnGroupManager::delayBeforeSpawn).epsilon(0.03));
  CHECK(stage.UntilCome(6) == doctest::Approx(20).epsilon(0.01));
  // Groups two and three have two living soldiers each, so the fourth death clears the stage.
  stage.Kill(3);
  CHECK(stage.timesCleared == 0);
  stage.Kill(1);
  CHECK(stage.timesCleared == 1);
  CHECK(stage.manager->IsCleared());
}

TEST_CASE("a monster whose ground was marked doesn't come after the end, and the groups go with the stage") {
  ThreeGroups stage;
  stage.Pass(0.6f);
  SUBCASE("stopped") { stage.manager->StopAllGroupSpawnOnEndGame(); }
  SUBCASE("ended") { BattleController::instance->isNewEndGame = true; }
  SUBCASE("won") {
    BattleController::instance->RaiseVictoryEvent();
    CHECK(!stage.groups[0]);
  }
  // Long enough for the second group's 20 s as well, so a later group would show too.
  stage.Pass(25);
  CHECK(stage.Living().empty());
}

TEST_CASE("pools are sized by the running weights, and a point in the sea sends its monster ashore") {
  ThreeGroups stage([](SpawnGroup& group) {
    group.spawnEntries.push_back({AssetId<Node>(shaman)});
    group.patches = {{{0, 0}, 3, 4}, {{0, 45}, 1}};
  });
  const Map<std::string, int> sizes = stage.Await(stage.manager->GetDictMonsterSizes());
  CHECK(*sizes.Find(soldier) == 2);
  CHECK(*sizes.Find(shaman) == 4);
  // Proves that the second patch has no ground within 2 units; otherwise the check on the
  // positions would show nothing.
  REQUIRE(!NearestGround({0, 0, 45}, 2));
  stage.UntilCome(4);
  for (const auto& monster : stage.Living()) CHECK(NearestGround(monster->Position(), besideGround));
}

TEST_CASE("two sizes of one slime keep their own shares through the battle design") {
  const AssetId<Node> small("monsters/slime"), large("monsters/large_slime");
  ThreeGroups stage([&](SpawnGroup& group) { group.spawnEntries = {{small, 3}, {large, 1}}; });
  SpawnGroup& group = *stage.groups[0];
  const int slime = BaseSpawnGroup::CharacterIdOf(GetAsset<Node>(small.Key()));
  const SpawnGroupDto design = group.ToSpawnDto();
  // Both keys map to one character id, so the id can't tell the two entries apart when the weights
  // are read back.
  group.FromSpawnDto(design, {{small.Key(), slime}, {large.Key(), slime}});
  CHECK(group.spawnEntries[0].weight == 3);
  CHECK(group.spawnEntries[1].weight == 1);
}
