#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keeps its object beside another one, without being its child.
class FollowTarget : public Component {
public:
  void OnLate() override;

  Ref<Node> target;
  Vec3 offset{0};  // in the target's own space

private:
  FIELDS(FollowTarget, target, offset)
};

}  // namespace Varnholt
