/*
 * Lets the monster dash away after enough hits and enough lost health, and answers with a shot
 * when the movement is done. The counters are written from outside; each dash stores them as they
 * stand, and readiness compares the two.
 */
#include "game/bosses/cross_bone/cross_bone_boss_bow_dash.h"

#include "game/bosses/cross_bone/cross_bone_boss_animator_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_movement_skill.h"

namespace Varnholt {

bool CrossBoneBossBowDash::IsSkillReady() const {
  // With a trigger of 15 and the last dash at 20 hits, the 36th is the first to suffice.
  return BaseSimpleMonsterSkill::IsSkillReady() && currentHitCount - lastHitCount > triggerHitCount &&
         lastLostHpPercent - currentLostHpPercent > triggerLostHpPercent &&
         glm::distance(monster->Position(), SquadPosition()) >= minDistanceToDash;
}

void CrossBoneBossBowDash::UseSkill(Vec3 targetPosition) {
  movementSkill->SetCustomTargetPosition(targetPosition);
  UseSkill();
}

void CrossBoneBossBowDash::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  Show(dashVFX, true);
  lastHitCount = currentHitCount;
  lastLostHpPercent = currentLostHpPercent;
  movementSkill->SetOnSkillDone([this] { Answer(); });
  movementSkill->UseSkill();
  if (auto* animator = dynamic_cast<CrossBoneBossAnimatorController*>(monster->characterVisual->animatorControl.Get()))
    animator->PlayDashStart();
}

void CrossBoneBossBowDash::Answer() {
  if (!monster->IsDead()) dashAvengeShot->UseSkill();
}

}  // namespace Varnholt
