#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

/// Knows a hero's slot in the squad, and brings the hero back there.
class HeroMovementInGroupController : public Component {
public:
  Vec3 formationPosition{0};  // from the squad's middle, turning with it
  bool isInFormation = true;  // false while it catches up
  Ref<BaseHeroController> owner;

  /// After the squad's middle, or after its slot: the farther behind, the faster.
  virtual void FollowFormation(float returnSpeed, float formationSpeed, bool isFollowFormationPos);
  virtual void ReturnToFormation(float returnSpeed);
  // Both measure from the squad's middle.
  virtual bool IsTooFarOrCloseFromFormationNew() const;
  /// By the way that it would have to walk: whoever is parted from the squad by water is far, too.
  bool IsTooFarFromFormationWhenDragging() const;
  /// Its slot in the world, or how far one gets who walks there from the squad's middle.
  Vec3 GetPosFromGroupPos() const;

private:
  float DistanceToSquad() const;

  float FAR_DISTANCE_WHEN_DRAGGING = 2.2f;
  float distanceToFormationTeam2 = 1;  // while two heroes live
  float distanceToFormation = 0;
  FIELDS(HeroMovementInGroupController, FAR_DISTANCE_WHEN_DRAGGING, distanceToFormationTeam2, distanceToFormation)
};

}  // namespace Varnholt
