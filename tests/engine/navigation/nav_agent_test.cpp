/*
 * Walks an agent over a small island and checks how it follows changes of its goal, its place and
 * the ground. Meadow builds the ground before it adds the agent, and runs a frame so that both
 * have settled. The agent only offers the corners of its way; Walk moves it along them, frame by
 * frame. Obstacles count after a new Build, or by themselves once some frames have passed. The
 * last tests ask for ground and ways without an agent.
 */
#include "engine/navigation/nav_agent.h"

#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

static Node* NewBlock(std::string name, Vec3 place, Vec3 size, Layer layer) {
  Node* node = NewNode(std::move(name));
  node->SetPosition(place);
  node->SetLayer(layer);
  node->Add<BoxCollider>()->SetSize(size);
  return node;
}

static bool Near(Vec3 a, Vec3 b, float by = 0.01f) { return glm::distance(a, b) < by; }

struct Meadow {
  // The first member, so that it exists before the nodes are made and outlives the references to
  // them.
  TestLoop loop;
  // A height of 1 around -0.5 puts the top at y = 0. The edges lie at 10, and the ground ends 0.4
  // before them, at 9.6.
  Ref<Node> island = NewBlock("island", {0, -0.5f, 0}, {20, 1, 20}, "Ground");
  // Stands in the middle of the straight way but does not block it until a test gives it a
  // NavObstacle.
  Ref<Node> tree = NewBlock("tree", {0, 1, 0}, {4, 3, 4}, "Building");
  Ref<NavSurface> surface = NewNode("surface")->Add<NavSurface>();
  Ref<NavAgent> agent;

  Meadow() {
    surface->Build();
    Node* walker = NewNode("walker");
    walker->SetPosition({-5, 0, 0});
    agent = walker->Add<NavAgent>();
    loop.Frame();
  }
  Vec3 Place() { return agent->node->Position(); }
  /// As the game does it: toward the next corner, a bit each frame.
  void Walk(float seconds) {
    // Ends early once fewer than two corners are left, so a generous time does no harm.
    for (int i = 0; i < int(seconds / Time::step); ++i, loop.Frame()) {
      std::span<const Vec3> corners = agent->Corners();
      if (corners.size() < 2) return;  // there
      REQUIRE(corners[0] == Place());
      Vec3 way = corners[1] - Place();
      // Five units a second, but no farther than the next corner, so that a step cannot shoot past
      // it.
      agent->Move(Normalized(way) * std::min(glm::length(way), 5 * Time::step));
    }
  }
};

TEST_CASE("an agent knows the way and leaves the walking to others") {
  Meadow meadow;
  NavAgent& agent = *meadow.agent;
  CHECK(agent.Corners().empty());
  agent.SetDestination({5, 0, 1});
  CHECK(agent.IsPathPending());
  meadow.loop.Frame();
  CHECK_FALSE(agent.IsPathPending());
  meadow.loop.Pass(1);
  // A second has passed with a path at hand, and the agent has not moved by itself.
  CHECK(meadow.Place() == Vec3(-5, 0, 0));

  CHECK(agent.Corners().size() == 2);  // the building is no obstacle yet
  meadow.Walk(1);
  CHECK(glm::distance(meadow.Place(), {-5, 0, 0}) == doctest::Approx(5).epsilon(0.01));

  agent.node->SetPosition({-5, 0, 0});
  meadow.tree->Add<NavObstacle>();
  meadow.surface->Build();
  // The goal was set before the obstacle came. The agent finds the new way without being told
  // again.
  CHECK(agent.Corners().size() > 3);
  CHECK(Near(agent.Corners().back(), {5, 0, 1}));
  meadow.Walk(4);
  CHECK(Near(meadow.Place(), {5, 0, 1}));

  agent.ResetPath();
  CHECK(agent.Corners().empty());
  agent.Move({20, 0, 3});
  // The push would lead to about x = 25, but the ground ends at 10 - 0.4 = 9.6.
  CHECK(meadow.Place().x == doctest::Approx(9.6f).epsilon(0.02));
  CHECK(meadow.Place().y == 0);
}

TEST_CASE("an agent goes where its object is put, on the ground or off it") {
  Meadow meadow;
  NavAgent& agent = *meadow.agent;
  agent.SetDestination({5, 0, 5});
  agent.node->SetPosition({5, 0, -5});
  // Putting the object elsewhere keeps the goal, and the way now starts from the new place.
  CHECK(agent.Corners().size() == 2);
  CHECK(agent.Corners()[0] == Vec3(5, 0, -5));
  agent.node->SetPosition({50, 0, 0});
  CHECK_FALSE(agent.IsOnGround());
  // Off the ground the agent has no way and ignores Move, but it remembers the goal: back on the
  // ground the corners return.
  CHECK(agent.Corners().empty());
  agent.Move({1, 0, 0});
  CHECK(meadow.Place() == Vec3(50, 0, 0));
  agent.node->SetPosition({0, 0, 5});
  CHECK(agent.IsOnGround());
  CHECK(agent.Corners().size() == 2);
  agent.SetEnabled(false);
  agent.Move({1, 0, 0});
  CHECK(meadow.Place() == Vec3(0, 0, 5));
  CHECK_FALSE(agent.IsOnGround());
  agent.SetEnabled(true);
  Destroy(meadow.surface->node);
  meadow.loop.Frame();
  CHECK_FALSE(agent.IsOnGround());
}

TEST_CASE("anybody may ask for ground and ways") {
  Meadow meadow;
  CHECK(Near(*NearestGround({0, 50, 30}, 100), {0, 0, 9.6f}, 0.3f));
  // The ground ends at 9.6, which is 20.4 away and so beyond the reach of 10.
  CHECK_FALSE(NearestGround({0, 0, 30}, 10));
  CHECK(IsOnGround({3, 0.5f, 3}));
  CHECK_FALSE(IsOnGround({30, 0, 3}));
  CHECK(FindPath({-5, 0, 0}, {5, 0, 0}).size() == 2);
  // A goal off the ground is replaced by the nearest place that can be reached, whereas a start
  // off the ground, as below, gives no way at all.
  CHECK(Near(FindPath({-5, 0, 0}, {15, 0, 0}).back(), {9.6f, 0, 0}, 0.3f));
  CHECK(FindPath({-50, 0, 0}, {5, 0, 0}).empty());
}

TEST_CASE("an obstacle that comes, moves and goes changes the ground by itself") {
  Meadow meadow;
  NavAgent& agent = *meadow.agent;
  // Kept to show at the end that obstacles alter the ground in place, without a new build number.
  const uint32_t build = CurrentGround().number;
  agent.SetDestination({5, 0, 1});
  meadow.tree->Add<NavObstacle>();
  meadow.loop.Pass(0.2f);
  CHECK_FALSE(IsOnGround({0, 0, 0}));
  CHECK(agent.Corners().size() > 2);

  meadow.tree->SetPosition({-5, 1, 0});  // onto the walker
  meadow.loop.Pass(0.2f);
  CHECK(IsOnGround({0, 0, 0}));
  CHECK(agent.IsOnGround());
  // The obstacle now covers x from -7 to -3 with the walker at its centre, so the nearest free
  // ground is more than two units away.
  CHECK(glm::distance(meadow.Place(), {-5, 0, 0}) > 2);
  meadow.Walk(5);
  CHECK(Near(meadow.Place(), {5, 0, 1}));

  // Doctest runs the whole test case once for each subcase, so each way to remove the obstacle
  // starts from a new meadow.
  SUBCASE("destroyed") { Destroy(meadow.tree); }
  SUBCASE("hidden") { meadow.tree->SetActive(false); }
  SUBCASE("switched off") { meadow.tree->Get<NavObstacle>()->SetEnabled(false); }
  meadow.loop.Pass(0.2f);
  CHECK(FindPath({-9, 0, 0}, {9, 0, 0.5f}).size() == 2);
  CHECK(CurrentGround().number == build);
}

TEST_CASE("a walker who waits at a barrier goes on when it falls") {
  Meadow meadow;
  // With a length of 30 it reaches over both edges of the island, which is 20 wide, so there is no
  // way around it.
  Node* barrier = NewBlock("barrier", {0, 1, 0}, {1, 2, 30}, "Ground");
  barrier->Add<NavObstacle>();
  meadow.surface->Build();
  meadow.agent->SetDestination({8, 0, 3});
  meadow.Walk(3);
  CHECK(meadow.Place().x < -0.5f);
  Destroy(barrier);
  meadow.loop.Pass(0.3f);
  // The goal is not set again: the agent still has it and finds the way once the ground has
  // changed.
  meadow.Walk(3);
  CHECK(Near(meadow.Place(), {8, 0, 3}));
}

TEST_CASE("ways around a building are no longer for the tiles that they cross") {
  TestLoop loop;
  NewBlock("island", {0, -0.5f, 0}, {60, 1, 60}, "Ground");
  NewBlock("house", {0, 1, 0}, {3, 3, 3}, "Building")->Add<NavObstacle>();
  NewNode("surface")->Add<NavSurface>()->Build();
  // Turns the way in 52 steps about the house, so that it crosses the tiles at many angles.
  // Straight through would be 2 * 14 = 28; going around the house may add at most 2.5.
  for (float side = 0; side < 360; side += 7) {
    const Vec3 from = TurnAbout(up, side) * forward * 14.0f;
    const Found<Vec3> corners = FindPath(from, -from);
    float length = 0;
    for (size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
    CAPTURE(side);
    CHECK((length > 28 && length < 30.5f));
  }
}
