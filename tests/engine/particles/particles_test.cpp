/*
 * Plays effects written as JSON inside the tests, moves time on with a TestLoop, and counts or
 * inspects the particles that live afterwards. Run makes a node, gives it the effect and starts
 * it; several tests then set places, rates or components before the first frame. HitCounter and
 * HitBreaker sit on the effect's own node and record the hit calls that reach it. Each test builds
 * its TestLoop before it makes any node.
 */
#include "engine/particles/particles.h"

#include "engine/particles/particle_hit.h"
#include "engine/particles/trail.h"
#include "engine/random/random.h"
#include "tests/engine/animation/written_asset.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

namespace {

Particles* Run(const char* json, Node* parent = nullptr) {
  auto* particles = NewNode("Effect", parent)->Add<Particles>();
  particles->SetEffect(&WrittenAsset<ParticleEffect>(json));
  particles->Play();
  return particles;
}

class HitCounter : public Component {
public:
  void OnParticleHit(const ParticleHit& hit) override {
    ++calls;
    for (const ParticleHit::Place& place : hit.places) {
      ++places;
      lowest = std::min(lowest, place.point.y);
      // Fits hits on level ground only: a normal that leans would fail here.
      CHECK(place.normal.y == doctest::Approx(1));
    }
  }
  int calls = 0, places = 0;
  // Higher than the 3 metres the drops start from, so the first hit replaces it.
  float lowest = 99;
  FIELDS(HitCounter)
};

/// Whoever is hit first takes the others along.
class HitBreaker : public Component {
public:
  void OnParticleHit(const ParticleHit&) override {
    ++calls;
    for (Node* thing : things) Destroy(thing);
  }
  std::vector<Node*> things;
  int calls = 0;
  FIELDS(HitBreaker)
};

}  // namespace

TEST_CASE("particles come as often as their emitter says, and live as long") {
  TestLoop loop;
  Particles* effect = Run(R"({ "duration": 0.5, "emitters": { "a": { "burst": 3, "rate": 10, "life": 0.2 } } })");
  loop.Frame(2);
  CHECK(effect->Live().size() == 3);
  loop.Pass(0.1f);
  CHECK(effect->Live().size() == 4);
  // At 0.22 s the rate of 10 has given one particle at 0.1 s and one at 0.2 s, and the older one
  // lives until 0.3 s.
  loop.Pass(0.12f);
  CHECK(effect->Live().size() == 2);  // the burst is over
  // 0.72 s is past the 0.5 s of duration plus the 0.2 s that a last particle can live.
  loop.Pass(0.5f);
  CHECK(effect->Live().empty());
  CHECK_FALSE(effect->IsPlaying());

  effect->SetBurstCount(7);
  effect->SetRate(0);
  effect->SetLifetime(1);
  effect->Play();
  // Past the duration of 0.5 s but within the new life of 1 s, so the burst of 7 is still
  // complete.
  loop.Pass(0.6f);
  CHECK(effect->Live().size() == 7);
  // Live gives access to the particles themselves: what is written here must survive the next
  // frame.
  for (Particle& particle : effect->Live()) particle.color.a = 0;
  loop.Frame();
  CHECK(effect->Live()[0].color.a == 0);
  effect->Clear();
  CHECK(effect->Live().empty());
}

TEST_CASE("as many particles come along a way, however few pictures a second show it") {
  for (float frame : {1 / 60.0f, 0.1f}) {
    TestLoop loop;
    Time::SetFixedFrame(frame);
    // 15 metres a second for 0.93 s make 13.95 metres, so 13 particles. The end falls inside a
    // frame at both frame lengths; taking the last frame of 0.1 s in full would make it 15 metres.
    // With a life of 9 s none dies before it is counted.
    Particles* effect = Run(R"({ "duration": 0.93, "emitters": { "a": { "perMetre": 1, "life": 9 } } })");
    for (float time = 0; time < 1.5f; time += frame) {
      // Already the place at the end of the coming frame, so that way and time agree.
      effect->node->SetPosition({0, 0, 15 * (time + frame)});
      loop.Frame();
    }
    CHECK(effect->Live().size() == 13);
  }
}

TEST_CASE("an effect starts over with its object, and takes its children along") {
  TestLoop loop;
  constexpr const char* endless = R"({ "loop": true, "duration": 1, "emitters": { "a": { "rate": 50, "life": 9 } } })";
  Particles* parent = Run(endless);
  Particles* child = Run(endless, parent->node);
  loop.Pass(0.2f);
  CHECK(child->Live().size() > 5);
  parent->node->SetActive(false);
  CHECK(child->Live().empty());
  parent->node->SetActive(true);
  loop.Pass(0.2f);
  CHECK(child->Live().size() > 5);

  // Clear alone would not do: the loop would go on and bring new particles within the 0.2 s.
  parent->Stop();
  parent->Clear();
  loop.Pass(0.2f);
  CHECK(child->Live().empty());
  parent->Play();
  loop.Pass(0.1f);
  CHECK_FALSE(child->Live().empty());
}

TEST_CASE("sizes and lifetimes of all emitters keep their proportion to the first one") {
  TestLoop loop;
  Particles* effect =
      Run(R"({ "emitters": { "main": { "size": [1, 2], "life": 1 }, "other": { "size": 4, "burst": 1 } } })");
  // Read from the first emitter, main; the 4 of the other one does not show.
  CHECK(effect->StartSize() == Range(1, 2));
  effect->SetStartSize(effect->StartSize() * 3);
  CHECK(effect->StartSize() == Range(3, 6));
  CHECK(effect->Lifetime().most == 1);
}

TEST_CASE("falling particles tell whom they hit, one call for each thing") {
  TestLoop loop;
  Node* floor = NewNode("Floor");
  floor->Add<BoxCollider>()->SetSize({10, 1, 10});
  Particles* rain =
      Run(R"({ "duration": 0.02, "emitters": { "drops": { "burst": 5, "life": 9, "speed": 0, "gravity": 20,
      "hits": "Default", "from": { "shape": "Disc", "size": [1, 0, 1] } } } })");
  rain->node->SetPosition({0, 3, 0});
  auto* counter = rain->node->Add<HitCounter>();
  // From 3 metres down to the floor's top at 0.5 takes sqrt(2 * 2.5 / 20) = 0.5 s. The disc has no
  // height and the speed is 0, so the five land in the same frame and share one call.
  loop.Pass(1);
  CHECK(counter->calls == 1);  // all fell together
  CHECK(counter->places == 5);
  CHECK(counter->lowest == doctest::Approx(0.5f));
  // Their life is 9 s, so it was the hit that ended them.
  CHECK(rain->Live().empty());
}

TEST_CASE("what a hit destroys is hit no more by the others of that frame") {
  TestLoop loop;
  Particles* rain = Run(R"({ "duration": 0.02, "emitters": { "drops": { "burst": 50, "life": 9, "speed": 0,
      "gravity": 20, "hits": "Default", "from": { "shape": "Disc", "size": [2, 0, 2] } } } })");
  rain->node->SetPosition({0, 3, 0});
  auto* breaker = rain->node->Add<HitBreaker>();
  // The two tiles cover x from -2 to 0 and from 0 to 2, so the 50 drops reach both in one frame.
  // The first call destroys both tiles, and the second tile must not bring another call.
  for (float side : {-1, 1}) {
    Node* tile = NewNode("Tile");
    tile->SetPosition({side, 0, 0});
    tile->Add<BoxCollider>()->SetSize({2, 1, 9});
    breaker->things.push_back(tile);
  }
  loop.Pass(1);
  CHECK(breaker->calls == 1);
}

TEST_CASE("no value holds up the frame in which an effect comes to it") {
  // 1e-40 is below the smallest normal float, and 1 / 1e-40 overflows to infinity.
  constexpr float endless = std::numeric_limits<float>::infinity(), smallest = 1e-40f;
  for (float duration : {0.0f, smallest, 1e-9f, endless})
    for (float rate : {0.0f, 1e9f, endless, -endless}) {
      CAPTURE(duration);
      CAPTURE(rate);
      TestLoop loop;
      Particles* effect = Run(R"({ "loop": true, "emitters": { "a": { "burst": 1, "perMetre": 1, "life": 9 } } })");
      effect->SetDuration(duration);
      effect->SetRate(rate);
      loop.Frame();
      // At one particle per metre this jump asks for 1e30 of them.
      effect->node->SetPosition({1e30f, 0, 0});
      loop.Frame();
      CHECK(effect->Live().size() < 50'000);
    }
}

TEST_CASE("particles that hit things fall as the seed says, whatever else sparkles") {
  auto firstDrop = [](int seed) {
    TestLoop loop;
    SeedRandom(seed);
    // Played between the seeding and the drops, and without "hits", so it must not disturb where
    // the drops begin.
    Run(R"({ "emitters": { "sparks": { "burst": 3 } } })");
    Particles* rain =
        Run(R"({ "emitters": { "drops": { "burst": 1, "hits": "Default", "from": { "size": [9, 0, 9] } } } })");
    loop.Frame();
    return rain->Live()[0].at;
  };
  CHECK(firstDrop(1) == firstDrop(1));
  CHECK(firstDrop(1) != firstDrop(2));
}

TEST_CASE("every effect of the content runs") {
  TestLoop loop;
  for (const char* key : {"explosion", "confetti", "lightning"}) {
    auto* particles = NewNode(key)->Add<Particles>();
    particles->SetEffect(&GetAsset<ParticleEffect>(key));
    particles->Play();
    loop.Pass(0.1f);
    CHECK(particles->IsPlaying());
  }
}

TEST_CASE("what lies on the ground is born turned as its object is") {
  TestLoop loop;
  Particles* effect = Run(R"({ "emitters": { "a": { "burst": 1, "lies": true, "turn": 10 } } })");
  effect->node->SetDegrees({0, 90, 0});
  loop.Frame();
  CHECK(effect->Live()[0].turn == doctest::Approx(-80));  // pictures turn to the left, objects to the right
}
