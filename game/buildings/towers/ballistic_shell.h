#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BallisticTower;
class IDamageable;
class MortalAOEIndicator;

/// Flies on an arc and bursts on the ground; whoever it crosses in the air is not hit. It goes on when its tower has
/// fallen.
class BallisticShell : public Component {
public:
  /// `velocity` is along `direction` and upward. It takes the mark, if there is one, with it when it goes.
  void Init(BallisticTower& tower, Vec3 direction, Vec2 velocity, float gravity, float destroyTime,
            MortalAOEIndicator* warningVfx);

  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

protected:
  /// It has touched the ground, and goes afterwards.
  virtual void Burst() = 0;
  /// It goes, also when it never came down.
  virtual void Destroy();

  void Hurt(IDamageable& victim) const;
  /// Every character within its radius whom its tower fights.
  void HurtCharacters() const;

  // Of its tower, when it was launched.
  Ref<BallisticTower> tower;
  LayerMask targetLayerMask;
  float _radius = 0, _damage = 0;

  Ref<Node> explodeVfxPrefab;

private:
  FIELDS(BallisticShell, explodeVfxPrefab)
  METHODS(BallisticShell, Destroy)

  Vec2 _velocity{0};
  float _gravity = 0;
  bool _isMoving = false;
  Ref<MortalAOEIndicator> _warningVfx;
};

}  // namespace Varnholt
