/// Moves its object as far as walls allow.
#pragma once
#include "engine/physics/collider.h"

namespace Engine {

class CapsuleMover : public CapsuleCollider {
public:
  /// Goes by `step`, sliding along whatever solid stands in the way on layers that meet its own. Switched off, it does
  /// nothing.
  void Move(Vec3 step);
  FIELDS(CapsuleMover)
};

}  // namespace Engine
