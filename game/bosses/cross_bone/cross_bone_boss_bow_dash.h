#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class BaseMovementSkill;

/// What a dash forgets between two lives of its monster.
struct BowDashLife {
  int currentHitCount = 0;
  float currentLostHpPercent = 100;  // in truth the share of its health that is left, once it has been hit

protected:
  int lastHitCount = 0;  // as they stood at the last dash
  float lastLostHpPercent = 100;
};

/// After so many hits it dashes out of reach, and answers with a shot.
class CrossBoneBossBowDash : public BaseSimpleMonsterSkill, public BowDashLife {
public:
  bool IsSkillReady() const override;
  void UseSkill() override;
  /// It dashes there.
  void UseSkill(Vec3 targetPosition);

  void ResetForReuse() override { BaseSimpleMonsterSkill::ResetForReuse(), BowDashLife::operator=({}); }

private:
  void Answer();

  int triggerHitCount = 15;         // more than these since the last dash
  float triggerLostHpPercent = 20;  // and more than this share of its health: 0 to 1
  float minDistanceToDash = 2.5f;   // from the squad
  Ref<BaseMovementSkill> movementSkill;
  Ref<BaseSimpleMonsterSkill> dashAvengeShot;
  Ref<Node> dashVFX;  // an inactive child
  FIELDS(CrossBoneBossBowDash, triggerHitCount, triggerLostHpPercent, minDistanceToDash, movementSkill, dashAvengeShot,
         dashVFX)
};

}  // namespace Varnholt
