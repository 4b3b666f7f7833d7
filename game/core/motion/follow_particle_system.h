#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keeps an effect on a target, and turned against the way its owner faces.
class FollowParticleSystem : public Component {
public:
  void SetData(const Ref<Node>& newOwner, const Ref<Node>& newTarget) { owner = newOwner, target = newTarget; }
  void OnLate() override;

private:
  Ref<Node> owner, target;
  FIELDS(FollowParticleSystem, owner, target)
};

}  // namespace Varnholt
