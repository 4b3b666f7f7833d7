/*
 * Runs each cast as one routine, Show, which subclasses supply and close with EndCast.
 */
#include "game/heroes/kits/gun_master/gun_master_skill.h"

#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

namespace Varnholt {

void GunMasterSkill::UseSkill() {
  // Has to precede StartRoutine, or it would stop the new cast as well.
  BreakOff();
  BaseHeroSkill::UseSkill();
  StartRoutine(Show());
}

void GunMasterSkill::EndCast() {
  baseHeroOwner->IdleWhenDoneSkill();
  if (onSkillDone) onSkillDone();
  ResetCooldown();
}

GunMasterHeroController& GunMasterSkill::GunMaster() const {
  return dynamic_cast<GunMasterHeroController&>(*baseHeroOwner);
}

}  // namespace Varnholt
