/*
 * Decides whether one of Arthur's skills may be used now, from its lock, its cooldown, a block
 * after choosing a card and a chance. A free skill skips all but the lock.
 */
#include "game/heroes/kits/arthur/arthur_skill.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/kits/arthur/arthur_hero.h"

namespace Varnholt {

bool ArthurSkill::IsInUltimateState() const {
  const auto* arthur = dynamic_cast<const ArthurHero*>(baseHeroOwner.Get());
  return arthur && arthur->IsInUltimateState();
}

bool ArthurSkill::CanUseSkill() {
  if (IsLocked()) return false;
  if (isFreeToUse) return true;
  // The roll comes last, so no chance is drawn while the skill is cooling down or blocked.
  return timeCooldownCounter <= 0 && !BattleController::IsBlockUsingSkillAfterChooseCard() && Roll();
}

bool ArthurSkill::Roll() {
  return engineRandom.Chance(IsInUltimateState() ? 1 : WithLoneHeroBonus(skillData->rateActiveSkill));
}

float ArthurSkill::GetRateActiveSkill() const { return IsInUltimateState() ? 1 : BaseHeroSkill::GetRateActiveSkill(); }

}  // namespace Varnholt
