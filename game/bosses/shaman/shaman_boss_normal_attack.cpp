/*
 * Hands the configured number of arrows to the boss, raised to 1 at least, so that 0 still gives a
 * shot.
 */
#include "game/bosses/shaman/shaman_boss_normal_attack.h"

#include "game/bosses/shaman/shaman_boss.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void ShamanBossNormalAttack::Configure(const Value& params) {
  MonsterNormalAttackSkill::Configure(params);
  static_cast<ShamanBoss&>(*monster).SetNormalAttackNumTarget(std::max(SkillConfigExtensions::NumTarget(params), 1));
}

}  // namespace Varnholt
