/*
 * Applies a level-up ability by calling the hero's CheckAndUnlockAbilitySkill, which a hero class
 * can override.
 */
#include "game/heroes/skills/base_hero_level_up_ability.h"

#include "engine/graphics/textures/texture.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void BaseHeroLevelUpAbility::Apply(BaseHeroController& hero) { hero.CheckAndUnlockAbilitySkill(); }

}  // namespace Varnholt
