#pragma once
#include "engine/events/shared.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// A thrust with hardly any warning. Its data's `projectileRange` and `damageRadius` are metres.
class FastHeavyStrike : public BaseSimpleMonsterSkill {
public:
  void UseSkill() override;

private:
  bool CoolsDown() const override;
  Routine Strike();
  void ShowImpactVFX(Vec3 position) override;
  void PutAway() override;

  float delayAttackFrame = 0.5f;  // seconds
  Ref<Node> impactVFX;
  Ref<GameEvent> cameraShakeEvent;
  FIELDS(FastHeavyStrike, delayAttackFrame, impactVFX, cameraShakeEvent)

  Ref<AOEIndicator> mark;
};

}  // namespace Varnholt
