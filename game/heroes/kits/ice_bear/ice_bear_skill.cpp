/*
 * Gives the bear's skills what they share: the owner as an ice bear, a clip that plays only while
 * it fits, and a blast that ice force strengthens.
 */
#include "game/heroes/kits/ice_bear/ice_bear_skill.h"

#include "game/battle/battle_controller.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

namespace Varnholt {

// The cast is to a reference, so an owner of another kind throws std::bad_cast instead of giving
// null.
IceBearHeroController& IceBearSkill::Bear() const { return dynamic_cast<IceBearHeroController&>(*baseHeroOwner); }

float IceBearSkill::Play(const std::string& clip) {
  return baseHeroOwner->IsDead() || BattleController::IsGameEnd() ? 0 : baseHeroOwner->PlaySkillAnim(clip);
}

BaseHeroSkill::Targets IceBearSkill::Blast(Vec3 center, float radius, bool deadKnockBack) {
  // The factor is read at the moment of the hit, so a blast gains from ice force even if its cast
  // began before it.
  return SphereCheck(center, radius, deadKnockBack, skillData->rateDamage * Bear().SkillAttackFactor());
}

}  // namespace Varnholt
