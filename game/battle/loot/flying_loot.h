#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lies on the ground until a hero calls it, then flies there.
class FlyingLoot : public Component {
public:
  /// From now on no other hero catches it.
  void Follow(Node& collector);
  bool IsFollowing() const { return bool(target); }

  void OnWake() override { col = Get<Collider>(); }
  void OnFrame() override;

protected:
  /// It has reached its collector, and is hidden.
  virtual void Arrive() = 0;
  /// Waits to be caught, and costs nothing meanwhile.
  void Rest();

  Ref<Collider> col;
  Ref<Node> target;
  float speedFactor = 1;

private:
  float followSpeed = 10;
  FIELDS(FlyingLoot, followSpeed)
};

/// A chest that a destroyed building has left.
class Chest : public FlyingLoot {
public:
  std::function<void()> onComplete;

private:
  void Arrive() override;
  FIELDS(Chest)
};

}  // namespace Varnholt
