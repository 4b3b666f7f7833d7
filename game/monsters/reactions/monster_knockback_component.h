#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseMonster;

/// Lets a monster be pushed.
class MonsterKnockbackComponent : public Component, public IKnockbackable {
public:
  bool isBlockKnockback = false;  // by a skill, while it runs
  Ref<const Object> holder;       // blocks it too, until it is gone

  bool IsBlockKnockback() const { return isBlockKnockback || holder; }
  /// Nothing while the monster is immortal or the push is blocked.
  void ApplyKnockBack(Vec3 direction, float dist, float duration, std::function<void()> onComplete = {}) override;
  /// Whatever it is, and does.
  void ApplyKnockBackManual(Vec3 direction, float dist, float duration) { Slide(direction, dist, duration, {}); }

  void OnWake() override;
  void OnDisable() override { isBlockKnockback = false, holder = nullptr; }

private:
  void Slide(Vec3 direction, float dist, float duration, std::function<void()> onComplete);
  void OnKnockbackEnd();

  FIELDS(MonsterKnockbackComponent)

  Ref<BaseMonster> monster;
  std::function<void()> onSlideEnd;
};

}  // namespace Varnholt
