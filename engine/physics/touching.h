/// Keeps the space of all active colliders up to date and tells contacts. Game code uses physics.h.
#pragma once
#include "engine/physics/collider.h"
#include "engine/physics/space.h"
#include "engine/scenes/move_watch.h"

namespace Engine {

class Touching {
public:
  static Touching& Get();

  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Change(Collider& collider);
  void TellContacts();

  /// All existing colliders on these layers whose bounds overlap the area, as they are now.
  template <class Visit>
  void Near(const Bounds& area, LayerMask layers, Visit&& visit) {
    FollowMoves();
    space.Near(area, layers, [&](Space::Id id) {
      Collider& collider = *static_cast<Collider*>(space[id].owner);
      if (collider.IsAlive()) visit(collider, space[id].body);
    });
  }
  static uint32_t AgeOf(const Collider& collider) { return collider.age; }

private:
  void FollowMoves();
  static Space::Member MemberFor(Collider& collider);

  Space space;
};

}  // namespace Engine
