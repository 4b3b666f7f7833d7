/// Two sides that meet on an island: an example of how units walk, fight and are shown, and what the benchmark runs.
#pragma once
#include "engine/figures/figure.h"
#include "engine/navigation/nav_agent.h"
#include "engine/particles/particles.h"
#include "engine/text/world_text.h"

namespace Engine {

class CrowdShow;

/// Walks from place to place, fights whoever of the other side comes near, and returns some time after it fell.
class CrowdFighter : public Component {
public:
  void Join(CrowdShow& crowd, int joinedSide);
  void TakeHit(float damage);
  bool IsFighting() const { return health > 0; }

  void OnStart() override;
  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

private:
  void Walk(Vec3 to, const char* clip, float speed);
  void Strike();
  /// Steps aside from those who stand too close.
  void KeepApart();
  void OnAttackFrame();
  void LookForAnother();
  Routine Fall();

  float fullHealth = 60, strength = 12, walkSpeed = 1.6f, runSpeed = 3.2f, reach = 1.3f;
  FIELDS(CrowdFighter, fullHealth, strength, walkSpeed, runSpeed, reach)
  METHODS(CrowdFighter, OnAttackFrame)

  Ref<CrowdShow> show;
  Ref<Figure> figure;
  Ref<NavAgent> agent;
  Ref<CrowdFighter> enemy;
  int side = 0;
  float health = 0;
  float busyFor = 0;  // seconds of the blow under way
  Vec3 goal{0};
  float thinkIn = 0;
};

/// Fills an island with fighters, and shows what becomes of their blows.
class CrowdShow : public Component {
public:
  void OnStart() override;
  /// Somewhere on the island, rather on the side's own half.
  Vec3 PlaceFor(int side) const;
  void ShowHit(Vec3 place, float damage);
  void ShowFall(Vec3 place);

private:
  Node* Take(const Ref<Node>& model, Vec3 place);

  std::vector<Ref<Node>> blue, red;  // kinds of fighters of both sides
  int count = 60;
  float radius = 12;
  Ref<Node> spark, poof, number;
  FIELDS(CrowdShow, blue, red, count, radius, spark, poof, number)

  Map<Ref<Node>, std::vector<Ref<Node>>> pools;  // of copies that are switched off after use
};

/// A number that jumps up, grows and fades.
class RisingNumber : public Component {
public:
  void OnEnable() override;

private:
  float height = 1.6f, seconds = 0.7f;
  FIELDS(RisingNumber, height, seconds)
};

/// Switches its object off after a while, so that it can be used again.
class ShortLived : public Component {
public:
  void OnEnable() override;

private:
  void End() { node->SetActive(false); }
  float seconds = 1;
  FIELDS(ShortLived, seconds)
  METHODS(ShortLived, End)
};

}  // namespace Engine
