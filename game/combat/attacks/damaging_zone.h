#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

/// Hurts each one inside by itself: on entering, and then at every interval until it is out. It goes on when whoever
/// left it there has fallen.
class DamagingZone : public Component {
public:
  std::function<void(IDamageable*)> onInteract;  // each frame, for each one inside

  /// Forgets the target until it enters again.
  virtual void RemoveVfx(const Ref<IDamageable>& target);

  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnFrame() override;
  void OnDisable() override;
  void OnDestroy() override { onInteract = nullptr; }

protected:
  virtual bool CheckHitCondition(Collider& other, IDamageable*& target) const = 0;
  virtual void OnEntered(IDamageable&) {}
  /// Also when the zone goes.
  virtual void OnLeft(IDamageable&) {}
  virtual void Hurt(IDamageable& target) { target.CheckTakeDamage(_damage, true, false, nullptr); }

  float _damage = 0;           // of each hit
  int outOfColliderFrame = 1;  // the interval in which it forgets whoever has left; it hurts them until then
  float interval = 0.5f;       // seconds
  Ref<Node> impactVfxPrefab;   // shown on each one inside, and played at each hit

private:
  struct Inside : ObjectData {
    Touched body;
  };
  Routine IEDamage(Ref<IDamageable> target);
  void LetOut(const Ref<IDamageable>& target);
  Ref<Particles> NewImpactVfx(const Collider& body) const;

  FIELDS(DamagingZone, interval, impactVfxPrefab)

  Map<Ref<IDamageable>, Inside> _dictVfxs;  // those inside, and those who have just left
};

}  // namespace Varnholt
