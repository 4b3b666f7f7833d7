/*
 * Picks the class and the limit break card that a character's row stands for.
 */
#include "game/data/tables/character_configs.h"

#include "game/combat/attacks/skill_effect.h"

namespace Varnholt {

CharacterClass GameCharacterConfig::GetCharacterClass() const {
  // An empty list counts as Knight; back() must not be called on it.
  return characterClasses.empty() ? CharacterClass::Knight : characterClasses.back();
}

const std::string& GameCharacterConfig::GetLimitBreakSkillSlug(GameLimitBreak limitBreak) const {
  switch (limitBreak) {
    case GameLimitBreak::LB2:
      return limitBreak2SkillSlug;
    case GameLimitBreak::LB3:
      return limitBreak3SkillSlug;
    case GameLimitBreak::LB4:
      return limitBreak4SkillSlug;
    case GameLimitBreak::LB5:
      return limitBreak5SkillSlug;
    // Takes LB1, but also LB0 and everything from LB6 up.
    default:
      return limitBreak1SkillSlug;
  }
}

}  // namespace Varnholt
