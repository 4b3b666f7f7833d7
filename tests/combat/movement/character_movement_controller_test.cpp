/*
 * Moves characters over the nav mesh, by flying and as a capsule, and checks where they end up.
 * NewMover makes one with its body and config; the tests then call Move, Slip, Buff or
 * MoveToTarget and compare positions. Walls and towers are placed before BuildGround, so that
 * paths lead around them. The walkers share one PathFindingManager, which decides who gets a path
 * and when; the last tests are about its order and its delays.
 */
#include "game/combat/movement/character_movement_by_character_controller.h"
#include "tests/combat/arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

void AddWall(Vec3 place, Vec3 size) {
  Node* wall = NewNode("Wall");
  wall->SetLayer("Ground");
  wall->SetPosition(place);
  wall->Add<BoxCollider>()->SetSize(size);
}

template <class Mover = CharacterMovementByNavMeshController, class Body = NavAgent>
Mover& NewMover(Arena& arena, Vec3 place = Vec3(0)) {
  Node* node = NewNode("Mover");
  node->SetPosition(place);
  node->Add<Body>();
  Mover& mover = *node->Add<Mover>();
  mover.config = NewAsset<MovementConfig>();
  mover.config->rotateSpeed = 10;
  arena.Frame();
  return mover;
}

/// How fast it really goes when it is asked for 1 m/s.
float PaceOf(CharacterMovementController& mover) {
  // This takes a real step, so it also uses up a slowing that counts for one step only.
  float before = mover.node->Position().x;
  mover.Move(right, 1);
  return (mover.node->Position().x - before) / Time::step;
}

}  // namespace

TEST_CASE("a step is as long as the speed says, and never passes its goal") {
  Arena arena;
  auto& mover = NewMover<CharacterMovementByFlyController>(arena);
  // Move takes a way to go, not a place, and returns whether it was completed. At 5 m/s a step of
  // 0.02 s covers 0.1 m of the 3; the 0.05 asked for next is shorter than a step.
  CHECK(!mover.Move({3, 0, 0}, 5));
  CHECK(mover.node->Position().x == Approx(0.1f));
  CHECK(mover.Move({0.05f, 0, 0}, 5));
  CHECK(mover.node->Position().x == Approx(0.15f));

  mover.effectSpeedMultiplier = 0.5f;
  CHECK(mover.Move(Vec3(0), 5));  // no step: the slowing waits for the next
  CHECK(PaceOf(mover) == Approx(0.5f));
  CHECK(PaceOf(mover) == Approx(1));
}

TEST_CASE("a character turns at its own speed and stays upright, also towards what is right behind it") {
  for (Vec3 target : {right, -forward, Vec3(1, 1, 0)}) {
    Arena arena;
    auto& mover = NewMover(arena);
    mover.Rotate(target);
    // 10 radians a second make 0.2 in one step. The 40 steps below allow 8, more than the half
    // turn to the target behind.
    if (target.y == 0) CHECK(DegreesBetween(forward, mover.node->Forward()) == Approx(0.2f * toDegrees));
    for (int i = 0; i < 40; ++i) mover.Rotate(target);
    CHECK(DegreesBetween(Flat(target), mover.node->Forward()) < 0.1f);
  }
}

TEST_CASE("a slide covers its distance in its time, and nothing else moves the character meanwhile") {
  Arena arena;
  arena.BuildGround();
  auto& mover = NewMover(arena);
  int replaced = 0, ended = 0;
  mover.Slip(-right, 9, 3, [&] { ++replaced; });
  // Only the direction of right * 7 counts: the slide is 4 m long. It replaces the first, whose
  // callback must stay silent even after its 3 s are over.
  mover.Slip(right * 7.0f, 4, 0.5f, [&] { ++ended; });
  CHECK(mover.Move(forward, 5));
  arena.Pass(0.46f);
  CHECK(ended == 0);
  arena.Pass(0.08f);
  CHECK(mover.node->Position().x == Approx(4).epsilon(0.05));
  CHECK(mover.node->Position().z == Approx(0));
  arena.Pass(4);
  CHECK((ended == 1 && replaced == 0));

  Vec3 before = mover.node->Position();
  // A time of 0 and a direction without length must not divide by zero: a NaN in the position
  // would fail the comparison below.
  mover.Slip(right, 4, 0, [&] { mover.Slip(Vec3(0), 1, 1, [&] { ++ended; }); });
  arena.Frame();
  CHECK(ended == 2);
  CHECK(mover.node->Position() == before);
}

TEST_CASE("a slide leads as far at ten pictures a second as at sixty") {
  // At 0.1 s a frame the slide of 0.12 s takes two frames, and the second may count for only 0.02
  // s. Two full ones would lead 3.3 m far instead of 2.
  for (const float frame : {1 / 60.0f, 0.1f}) {
    Arena arena;
    arena.BuildGround();
    Time::SetFixedFrame(frame);
    auto& mover = NewMover(arena);
    mover.Slip(right, 2, 0.12f);
    while (mover.isSlipping) arena.Frame();
    CHECK(mover.node->Position().x == Approx(2));
  }
}

TEST_CASE("speed buffs add up and run out one by one; none lasts into the next life") {
  Arena arena;
  auto& mover = NewMover<CharacterMovementByFlyController>(arena);
  mover.Buff(0.3f, 5);
  CHECK(PaceOf(mover) == Approx(1.3f));
  arena.Pass(2);
  mover.Buff(0.2f, 5);
  CHECK(PaceOf(mover) == Approx(1.5f));
  // The buffs end at 5 s and 7 s, so here only the first is gone; at 7.1 s just the endless one is
  // left.
  arena.Pass(3.1f);
  CHECK(PaceOf(mover) == Approx(1.2f));
  mover.Buff(1, ConstValue::INFITITY_TIME);
  arena.Pass(2);
  CHECK(PaceOf(mover) == Approx(2));

  mover.Buff(0.5f, 5);
  mover.Slip(right, 4, 1, [] { FAIL("a slide of the last life has ended"); });
  mover.node->SetActive(false);
  mover.node->SetActive(true);
  CHECK(PaceOf(mover) == Approx(1));
  // This outlasts the 5 s of the dropped buff: if its end still took 0.5 away, the pace would fall
  // below 1.
  arena.Pass(6);
  CHECK(PaceOf(mover) == Approx(1));
}

TEST_CASE("a walker goes around a wall, a flyer over it, and a capsule stops at it") {
  Arena arena;
  AddWall({0, 1.5f, 0}, {1, 3, 6});
  arena.BuildGround();
  const Vec3 start{-4, 0, 0}, goal{4, 0, 0};
  auto& walker = NewMover(arena, start);
  auto& flyer = NewMover<CharacterMovementByFlyController>(arena, start);
  auto& capsule = NewMover<CharacterMovementByCharacterController, CapsuleMover>(arena, start + up * 1.5f);
  float widest = 0;
  // 200 frames at 5 m/s allow 20 m, enough for the way around the wall, whose ends are at z -3 and
  // 3.
  for (int i = 0; i < 200; ++i, arena.Frame()) {
    walker.MoveToTarget(goal, 5);
    flyer.MoveToTarget(goal, 5);
    capsule.MoveToTarget(goal + up * 1.5f, 5);
    widest = std::max(widest, std::abs(walker.node->Position().z));
    REQUIRE(flyer.node->Position().z == 0);
  }
  CHECK(widest > 3);
  CHECK(glm::length(Flat(walker.node->Position() - goal)) < 0.1f);
  CHECK(glm::distance(flyer.node->Position(), goal) < 0.11f);
  CHECK(capsule.node->Position().x == Approx(-1).epsilon(0.1));

  walker.SetEnabledController(false);
  capsule.SetEnabledController(false);
  CHECK(PaceOf(walker) == 0);
  CHECK(!capsule.IsControllerEnabled());
}

TEST_CASE("whoever comes where a tower stands walks out of it") {
  Arena arena;
  Node* tower = NewNode("Tower");
  tower->SetPosition(up);
  tower->Add<BoxCollider>()->SetSize({4, 3, 4});
  tower->Add<NavObstacle>();
  arena.BuildGround();
  // The start is inside the tower, which reaches from -2 to 2, so the mover has to get out before
  // it can follow a path.
  auto& mover = NewMover(arena, {0.2f, 0, 0});
  for (int i = 0; i < 200; ++i, arena.Frame()) mover.MoveToTarget({-6, 0, 0}, 5);
  CHECK(glm::length(Flat(mover.node->Position() - Vec3(-6, 0, 0))) < 0.1f);
}

TEST_CASE("a path of its own is walked while the battle is playing") {
  Arena arena;
  AddWall({0, 1.5f, 0}, {1, 3, 6});
  arena.BuildGround();
  auto& mover = NewMover(arena, {-4, 0, 0});
  // Without a path even the mover's own place counts as far away. With one, the distance from its
  // last point decides: 2.9 m is near, 3.1 m is far.
  CHECK(mover.CheckTargetMoveFarAway({-4, 0, 0}));
  mover.SetMovePath({{4, 0, 0}, {4, 0, 8}}, 6);
  CHECK(!mover.CheckTargetMoveFarAway({4, 0, 10.9f}));
  CHECK(mover.CheckTargetMoveFarAway({4, 0, 11.1f}));

  arena.battle->battleState = BattleState::WAIT_REVIVAL;
  arena.Pass(1);
  CHECK(mover.node->Position().x == -4);
  arena.battle->battleState = BattleState::PLAYING;
  arena.Pass(4);
  CHECK(glm::length(Flat(mover.node->Position() - Vec3(4, 0, 8))) < 0.01f);
  CHECK(mover.CheckTargetMoveFarAway({4, 0, 8}));
}

TEST_CASE("the dead slide to the end, and then leave the ground to others") {
  Arena arena;
  arena.BuildGround();
  TestUnit& unit = arena.Monster(Vec3(0));
  arena.Frame();
  unit.CheckTakeDamage(5000, true, false, nullptr);
  // The push comes after the death: the body still covers its 2 m in 0.4 s, and then the
  // controller is off.
  unit.ApplyKnockBack(right, 2, 0.4f, {});
  arena.Pass(0.5f);
  CHECK(unit.node->Position().x > 1.8f);
  CHECK(!unit.characterMovementController->IsControllerEnabled());
}

TEST_CASE("whoever has weight falls until the ground is under his feet") {
  Arena arena;
  auto& mover = NewMover<CharacterMovementByCharacterController, CapsuleMover>(arena, {0, 5, 0});
  mover.Get<CapsuleMover>()->SetCenter(up * 2.0f);
  mover.config->haveGravity = true;
  mover.config->gravity = 10;
  arena.Pass(0.5f);
  // Speed grows before each step is taken: 25 steps of 0.02 s fall 10 * 0.0004 * 325 = 1.3 m, not
  // the 1.25 of the smooth formula.
  CHECK(mover.node->Position().y == Approx(3.7f));
  arena.Pass(2);
  CHECK(std::abs(mover.node->Position().y) < 0.15f);
}

TEST_CASE("paths are found a few at a time, in the order of asking") {
  Arena arena;
  arena.BuildGround();
  PathFindingManager& paths = *PathFindingManager::instance;
  paths.maxNumAgent = 2;
  paths.dictDelayTime[AgentPriority::Low] = 0;
  std::vector<CharacterMovementByNavMeshController*> movers;
  for (int i = 0; i < 7; ++i) movers.push_back(&NewMover(arena));
  auto hasPath = [&](int i) { return !movers[i]->Agent()->Corners().empty(); };
  movers[0]->SetEnabledController(false);  // its request is lost, and takes nobody's place
  movers[6]->priority = AgentPriority::High;

  for (auto* mover : movers) paths.CalculatePath(*mover, {5, 0, 0});
  // Mover 4 is waiting already, so this changes its goal and not its place. Movers 1 and 2 have
  // used up the limit of 2, 6 passes it by its high priority, and 3, 4 and 5 wait.
  paths.CalculatePath(*movers[4], {0, 0, 7});
  CHECK((hasPath(1) && hasPath(2) && hasPath(6)));
  CHECK((!hasPath(4) && !hasPath(5)));
  Destroy(movers[1]->node);
  Destroy(movers[3]->node);
  paths.maxNumAgent = 1;
  arena.Frame(2);
  REQUIRE(hasPath(4));
  CHECK(movers[4]->Agent()->Corners().back().z == Approx(7));
  CHECK(paths.GetDataInList(*movers[5]));
  arena.Frame(2);
  CHECK(hasPath(5));
}

/// Asks for a path in its frame hook, as the squad does.
struct Steering : Component {
  void OnFrame() override { Get<CharacterMovementController>()->MoveToTarget({9, 0, 0}, 1); }
  FIELDS(Steering)
};

TEST_CASE("a hero who is steered all the time leaves paths for the monsters") {
  Arena arena;
  arena.BuildGround();
  auto &hero = NewMover(arena), &monster = NewMover(arena);
  hero.priority = AgentPriority::High;
  hero.node->Add<Steering>();
  arena.Pass(2);
  // The hero has asked in each frame for 2 s, and must not have used up the monster's share.
  monster.MoveToTarget({0, 0, 9}, 1);
  CHECK(!monster.Agent()->Corners().empty());
}

TEST_CASE("whoever asks for a path in every frame gets one for each delay of his priority") {
  Arena arena;
  arena.BuildGround();
  // High has no entry and is not held back. The 51 calls cover 0 to 1 s: Low gets a path at 0, 0.5
  // and 1 s, Medium every 0.2 s, which makes 6.
  PathFindingManager::instance->dictDelayTime = {{AgentPriority::Low, 0.5f}, {AgentPriority::Medium, 0.2f}};
  for (auto [priority, expected] :
       {std::pair{AgentPriority::Low, 3}, {AgentPriority::Medium, 6}, {AgentPriority::High, 51}}) {
    auto& mover = NewMover(arena);
    mover.priority = priority;
    int paths = 0;
    for (int i = 0; i <= 50; ++i, arena.Frame()) {
      mover.MoveToTarget({9, 0, 0}, 1);
      paths += mover.Agent()->IsPathPending();
    }
    CHECK(paths == expected);
  }
}
