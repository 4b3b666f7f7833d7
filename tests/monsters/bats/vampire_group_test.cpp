/*
 * Follows swarms of bats from their coming to their end. A swarm gathers, sweeps through the squad
 * a set number of times and then dissolves, after which its bats hunt singly; it also dissolves
 * early when too few are left. The cases step through these phases by waiting on isReformation,
 * which is true while it gathers, and on the swarm reference, which turns empty once the swarm is
 * gone. Bats are pooled, so several cases kill them and send another swarm to see that nothing
 * sticks to them.
 */
#include "game/monsters/bats/vampire_group.h"

#include "engine/scenes/lookup.h"
#include "game/backend/qov_app.h"
#include "game/monsters/bats/vampire.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// A squad that strikes nobody, and a swarm that comes 10 m before it.
struct SwarmArena : TestSquad {
  Ref<EnemySpawner> spawner = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();
  Ref<VampireGroup> swarm;
  int deathsTold = 0;

  explicit SwarmArena(int bats) {
    // Set before the squad enters. With this much health and no damage the heroes outlast each
    // case, and bats die only when a test kills them.
    stats.hp = 1e6f, stats.dmg = 0;
    Enter({1, 2, 3});
    AllowError("Exception:");  // the arena's tables know no monsters
    Send(bats);
  }
  void Send(int bats) {
    swarm = Copy(GetAsset<Node>("monsters/bats/swarm"), {0, 0, 10}, Quat(1, 0, 0, 0))->Get<VampireGroup>();
    swarm->Init(1, bats, [this](BaseMonster&) { ++deathsTold; });
    // A small swarm may dissolve before the first look, so its end counts as having arrived, too.
    REQUIRE(Within(1, [&] { return !swarm || int(Bats().size()) >= bats; }));
  }
  static std::vector<Vampire*> Bats() {
    std::vector<Vampire*> bats = FindAll<Vampire>(false);
    // Dead bats stay in the scene while their death plays, and must not be counted.
    std::erase_if(bats, [](Vampire* bat) { return bat->IsDead(); });
    return bats;
  }
  // Also true when there are no bats, so it goes with a count where their number matters.
  static bool AllHunt() {
    return std::ranges::all_of(Bats(), [](Vampire* bat) { return bat->AttackMode() == VampireAttackType::MEELE; });
  }
  float Hp() {
    float sum = 0;
    for (int i = 0; i < 3; ++i) sum += Member(i).characterHeath->hp;
    return sum;
  }
};

}  // namespace

TEST_CASE("a swarm sweeps through the squad twice, and then its bats come down and hunt") {
  SwarmArena arena(12);
  for (int pass = 1; pass <= 2; ++pass) {
    CHECK(arena.swarm->isReformation);
    CHECK(arena.swarm->countFly == pass);
    const float before = arena.Hp();
    REQUIRE(arena.Within(3, [&] { return !arena.swarm->isReformation; }));
    CHECK(arena.Hp() == before);  // it gathers at a distance
    REQUIRE(arena.Within(5, [&] { return arena.swarm->isReformation; }));
    CHECK(arena.Hp() < before);
    CHECK(SwarmArena::Bats().size() == 12);
    // Waits for the next gathering or, after the second pass, for the swarm to dissolve. Which of
    // the two came about is checked by the next round or by the requirement after the loop.
    arena.Within(2, [&] { return !arena.swarm || arena.swarm->countFly > pass; });
  }
  REQUIRE(!arena.swarm);
  CHECK(SwarmArena::AllHunt());
  arena.Pass(1.5f);
  for (Vampire* bat : SwarmArena::Bats()) CHECK(NearestGround(bat->Position(), besideGround));
  const float before = arena.Hp();
  CHECK(arena.Within(5, [&] { return arena.Hp() < before; }));
}

TEST_CASE("from the sixth chapter on a swarm sweeps up to ten times") {
  SwarmArena arena(5);
  Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
  // Levels count from 0, so 4 is the fifth chapter with 2 passes and 5 the sixth with up to 10.
  for (const auto& [chapter, passes] : {std::pair{4, 2}, {5, 10}}) {
    Qov::QovApp::Instance().profile->currentRpgLevel = chapter;
    // The profile has to be in place before this, as a swarm sent earlier has its number of passes
    // already.
    arena.Send(5);
    CHECK(arena.swarm->numFly == passes);
  }
}

TEST_CASE("a swarm of four breaks up at once, and also one that comes with so few") {
  SwarmArena arena(9);
  SUBCASE("as it gathers") {}
  SUBCASE("as it sweeps") {
    REQUIRE(arena.Within(4, [&] { return !arena.swarm->isReformation; }));
  }
  SUBCASE("as it hangs in the air") {
    REQUIRE(arena.Within(4, [&] { return !arena.swarm->isReformation; }));
    REQUIRE(arena.Within(5, [&] { return arena.swarm->isReformation; }));
  }
  for (int i = 0; i < 5; ++i) {
    // Checked before each death: with five bats left the swarm still holds, and the fifth death,
    // which leaves four, must end it at once.
    CHECK(arena.swarm);
    SwarmArena::Bats().front()->ChangeToDead(DeathType::Normal);
  }
  CHECK(arena.deathsTold == 5);
  CHECK(!arena.swarm);
  CHECK((SwarmArena::Bats().size() == 4 && SwarmArena::AllHunt()));
  arena.Pass(3);
  arena.Send(4);
  CHECK(SwarmArena::AllHunt());
}

TEST_CASE("bats whose swarm breaks up beyond a barrier come down where the squad can reach them") {
  SwarmArena arena(9);
  Node& barrier = *NewNode("Barrier");
  AddWith<BoxCollider>(barrier, "{}").SetSize({41, 1, 0.8f});
  barrier.SetPosition({0, 0, -4});
  barrier.Add<NavObstacle>();
  arena.Frame(20);
  // Moves the swarm to the far side of the barrier at z = -4, away from the squad, before it
  // breaks up.
  arena.swarm->node->SetPosition({0, 0, -12});
  while (arena.swarm) SwarmArena::Bats().front()->ChangeToDead(DeathType::Normal);
  arena.Pass(3);
  CHECK(SwarmArena::Bats().size() == 4);
  for (Vampire* bat : SwarmArena::Bats()) CHECK(bat->Position().z > -4);
}

TEST_CASE("bats that are killed at any moment fly with the next swarm as if they were new") {
  SwarmArena arena(8);
  // The moments fall into different phases of the flight, and the later ones also find bats that
  // hunt alone.
  for (float moment : {0.4f, 1.9f, 3.4f, 5.0f, 11.0f, 14.0f}) {
    CAPTURE(moment);
    arena.Pass(moment);
    for (Vampire* bat : SwarmArena::Bats()) {
      if (moment > 3) bat->freezeComponent->Freeze(5);
      // Varies the kind of death with the moment: 0.4 s gives 4 % 3 = 1, and 5 s gives 50 % 3 = 2.
      bat->ChangeToDead(DeathType(int(moment * 10) % 3));
    }
    arena.Frame();
    CHECK(!arena.swarm);
    CHECK(arena.battle->listMonsters.empty());
    // Leaves the deaths time to finish, so that the next swarm can take the same bats again.
    arena.Pass(2.5f);
    arena.Send(8);
    REQUIRE(arena.Within(3, [&] { return !arena.swarm->isReformation; }));
    for (const Ref<Vampire>& bat : arena.swarm->bats) {
      CHECK(bat->AttackMode() == VampireAttackType::DASH);
      CHECK(glm::distance(bat->Position(), arena.swarm->node->Position()) < 6);
    }
  }
  // Six rounds killed 8 bats each, 48 in all; the swarm sent in the last round is still alive.
  CHECK(arena.deathsTold == 8 * 6);
}

TEST_CASE("the end of a stage takes the whole swarm, and a bat that is on its way stays away") {
  SwarmArena arena(8);
  arena.battle->isNewEndGame = true;
  SUBCASE("bat by bat") { arena.spawner->KillAllOnEndGame(); }
  SUBCASE("as one") { arena.swarm->CallEndGame(); }
  // Ending a bat a second time must do no harm.
  for (Vampire* bat : SwarmArena::Bats()) bat->CallEndGame();
  arena.Frame();
  CHECK(!arena.swarm);
  CHECK(arena.battle->listMonsters.empty());
  arena.deathsTold = 0;
  // Not sent with Send, which would wait for bats that must not appear here.
  auto* late = Copy(GetAsset<Node>("monsters/bats/swarm"))->Get<VampireGroup>();
  late->Init(1, 3, [&](BaseMonster&) { ++arena.deathsTold; });
  arena.Pass(0.5f);
  CHECK(SwarmArena::Bats().empty());
  CHECK(arena.deathsTold == 3);  // nobody waits for them
}

TEST_CASE("formations") {
  TestLoop loop;
  auto& swarm = *Copy(GetAsset<Node>("monsters/bats/swarm"))->Get<VampireGroup>();
  Node* hero = NewNode("Hero");
  hero->SetPosition({0, 0, 20});
  // Gives the largest horizontal distance of a place from the middle of the swarm.
  const auto farthest = [&](int bats, BatFormationType type) {
    float most = 0;
    for (Vec3 place : swarm.GetBatsPosition(bats, type, hero)) most = std::max(most, glm::length(Flat(place)));
    return most;
  };
  struct Row {
    int bats;
    float cluster;
  };
  for (const auto& [bats, cluster] : {Row{7, 2}, {12, 3}, {20, 4}, {25, 6}}) {
    CAPTURE(bats);
    swarm.SetupFormationConfig(bats);
    CHECK(farthest(bats, BatFormationType::Cluster) <= cluster);
    // Twenty times as many bats should fill the cluster out: for 7 bats, 140 places of which one
    // at least lies beyond 1.8 of the 2 m.
    CHECK(farthest(bats * 20, BatFormationType::Cluster) > cluster * 0.9f);
  }
  // Asked repeatedly, since a single answer might fit by chance.
  for (int i = 0; i < 20; ++i) CHECK(VampireGroup::GetFormationType(21) == BatFormationType::Cluster);

  const std::vector<Vec3> wedge = swarm.GetBatsPosition(4, BatFormationType::VShape, hero);
  const Vec3 places[] = {{0, 0, 0}, {0, 0, 0}, {0.77f, 0, -0.96f}, {-0.77f, 0, -0.96f}};  // for bats of 0.8 m
  // The places may scatter by 0.45 m, far less than the 1.23 m between the tip and a wing, so a
  // wrong order would show.
  for (int i = 0; i < 4; ++i) CHECK(glm::length(Flat(wedge[i] - places[i])) < 0.45f);
}

TEST_CASE("a bat without a swarm comes down and bites by itself, and strikes upwards with its plain damage") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  auto& bat = static_cast<Vampire&>(arena.Spawn("monsters/vampire_bat", {0, 0, 5}));
  REQUIRE(arena.Within(6, [&] { return hero.Hp() < 1000; }));
  CHECK(bat.AttackMode() == VampireAttackType::MEELE);
  // From here on the test gives the orders; the second that follows lets an attack under way
  // finish first.
  bat.isManualControl = true;
  arena.Pass(1);
  bat.node->SetPlace({0, 0, 0.7f}, LookRotation(-forward));
  const float before = hero.Hp();
  CHECK(bat.CastAttack());
  CHECK(hero.Hp() == before - 10);
  bat.node->SetPosition({0, 0, 4});
  CHECK(!bat.CastAttack());
}
