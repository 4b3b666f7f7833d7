/*
 * Times navigation and physics on an island made of boxes. All random places come from one source
 * with a fixed seed, so each process gets the same sequence. Obstacles stand before the surface is
 * built, and the building of crowds and agents stays outside the timing.
 */
#include <random>

#include "engine/loop/loop.h"
#include "engine/navigation/nav_agent.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "tests/bench/bench.h"

using namespace Engine;

// The source yields 1 up to its maximum; taking 1 from both maps that to 0 up to 1, both ends
// included.
static float Random(float from, float to) {
  static std::minstd_rand source(7);
  return from + (to - from) * float(source() - 1) / float(std::minstd_rand::max() - 1);
}
static Vec3 RandomPlace(float reach = 29) { return {Random(-reach, reach), 0, Random(-reach, reach)}; }

/// An island of 60 x 60 metres: 900 tiles, and trees that are in the way.
class Island {
public:
  Island() {
    Time::SetFixedFrame(Time::step);
    // Centers from -29 to 29 in steps of 2 make 30 a side. Blocks one high, centered at -0.5, put
    // the walkable top at height 0.
    for (int x = -29; x < 30; x += 2)
      for (int z = -29; z < 30; z += 2) NewBlock({x, -0.5f, z}, {2, 1, 2}, "Ground");
    for (int i = 0; i < 60; ++i) NewBlock(RandomPlace() + up, {2, 2, 2}, "Building")->Add<NavObstacle>();
    surface = NewNode("surface")->Add<NavSurface>();
    surface->Build();
  }
  void Bake() { surface->Build(); }

  static Node* NewBlock(Vec3 place, Vec3 size, Layer layer) {
    Node* node = NewNode("block");
    node->SetPosition(place);
    node->SetLayer(layer);
    node->Add<BoxCollider>()->SetSize(size);
    return node;
  }

private:
  Ref<NavSurface> surface;
};

BENCH(bake_island_ms) {
  Island island;
  return Bench::MedianMs(30, [&] { island.Bake(); });
}

/// A frame in which the ground follows a building.
BENCH(obstacle_frame_ms) {
  Island island;
  Node* house = Island::NewBlock(up, {4, 4, 4}, "Building");
  house->Add<NavObstacle>();
  return Bench::MedianMs(100, [&] {
    house->SetPosition(RandomPlace() + up);
    RunFrame();
  });
}

// A sample is all 200 searches together, not one, and each sample asks for new places.
BENCH(paths_200_ms) {
  Island island;
  return Bench::MedianMs(100, [] {
    for (int i = 0; i < 200; ++i) FindPath(RandomPlace(), RandomPlace());
  });
}

/// One of a crowd, with a body and a wide trigger that sees the others.
class Wanderer {
public:
  Wanderer() : body(NewNode("wanderer")) {
    body->SetPosition(RandomPlace());
    body->SetLayer("Enemy");
    body->Add<CapsuleCollider>();
    Node* sense = NewNode("sense", body);
    sense->SetLayer("Sense");
    sense->SetLocalPosition({0, 1, 0});
    auto* trigger = sense->Add<SphereCollider>();
    trigger->SetRadius(4);
    trigger->SetTrigger(true);
    way = Normalized(RandomPlace()) * 3.0f;
  }
  // The step over the edge is still taken. The next one, with the way reversed, leads back to
  // where this one began, so nobody gets stuck turning around outside.
  void Move() {
    Vec3 place = body->Position() + way * Time::step;
    if (std::max(std::abs(place.x), std::abs(place.z)) > 29) way = -way;
    body->SetPosition(place);
  }
  Vec3 Place() const { return body->Position(); }

private:
  Node* body;
  Vec3 way;
};

/// Moving triggers among moving bodies, with 100 questions a frame.
static double CrowdContacts(int count) {
  // Triggers are left to notice bodies of the crowd, not each other, the tiles or the buildings.
  for (auto [a, b] : {std::pair("Sense", "Sense"), {"Sense", "Ground"}, {"Sense", "Building"}})
    SetLayersMeet(a, b, false);
  Island island;
  std::vector<Wanderer> crowd(count);
  // Everybody's first meeting happens here, outside the timing.
  RunFrame();
  return Bench::MedianMs(500, [&] {
    for (size_t i = 0; i < crowd.size(); ++i) {
      crowd[i].Move();
      // Every third of 300 asks, or every tenth of 1000: 100 questions either way. Below 100
      // wanderers the divisor would be 0.
      if (i % (crowd.size() / 100) == 0) OverlapSphere(crowd[i].Place(), 3, {"Enemy"});
    }
    RunFrame();
  });
}
BENCH(contacts_300_ms) { return CrowdContacts(300); }
BENCH(contacts_1000_ms) { return CrowdContacts(1000); }

/// As many agents on their ways, each with a new goal now and then.
BENCH(agents_1000_ms) {
  Island island;
  std::vector<NavAgent*> agents;
  for (int i = 0; i < 1000; ++i) {
    Node* node = NewNode("walker");
    // A random place may lie inside a building. The reach of 100 is more than the island's
    // diagonal of about 85, so some ground is always near enough to be dereferenced.
    node->SetPosition(*NearestGround(RandomPlace(), 100));
    agents.push_back(node->Add<NavAgent>());
  }
  size_t next = 0;
  return Bench::MedianMs(500, [&] {
    // Ten agents a frame in turn, so each of the 1000 gets a new goal every 100 frames.
    for (int i = 0; i < 10; ++i) agents[next++ % agents.size()]->SetDestination(RandomPlace());
    for (NavAgent* agent : agents) {
      std::span<const Vec3> corners = agent->Corners();
      // Heads from the first corner of the path to the second, at 3 metres a second. An agent with
      // fewer than two corners has no direction and stands still.
      if (corners.size() > 1) agent->Move(Normalized(corners[1] - corners[0]) * 3.0f * Time::step);
    }
    RunFrame();
  });
}
