#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

/// Drops, lies on the ground until a hero calls it, then flies there. While it lies it costs nothing.
class FlyingLoot : public Component {
public:
  /// From now on no other hero catches it.
  virtual void Follow(Node& collector);
  /// Faster, and also before it lies.
  void FollowEndGame(Node& collector);
  /// It counts as picked up, wherever it is.
  void ArriveAtOnce();
  bool IsFollowing() const { return bool(target); }

  void OnWake() override { col = Get<Collider>(); }
  void OnFrame() override;

protected:
  /// Nobody catches it until it has fallen for so long, and lain for a moment. The fall begins after `delay`.
  void Drop(float seconds, float delay = 0);
  /// Places it as it is at that part of its fall, above 0 and up to 1.
  virtual void Fall(float /*part*/) {}
  /// It has reached its collector, and is hidden.
  virtual void Arrive() = 0;
  /// Forgets fall and flight, and can't be caught.
  void Hold();

private:
  void GoOnFalling();
  void Fly();
  void Rest();

  float followSpeed = 10;
  float timeToEnableCollect = 0.5f;  // seconds after the fall
  FIELDS(FlyingLoot, followSpeed, timeToEnableCollect)

  Ref<Collider> col;
  Ref<Node> target;
  float speedFactor = 1;
  struct Falling {
    float age, seconds;
  };
  std::optional<Falling> falling;
};

}  // namespace Varnholt
