/*
 * Reads the number of minions from the parameters, for AmountToSummon() to hand to the base skill.
 */
#include "game/bosses/assassin/assassin_summon.h"

#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void AssassinSummon::Configure(const Value& params) {
  BaseSummonSkill::Configure(params);
  numSummon = SkillConfigExtensions::NumSummon(params);
}

}  // namespace Varnholt
