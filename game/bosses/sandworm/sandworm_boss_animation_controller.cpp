#include "game/bosses/sandworm/sandworm_boss_animation_controller.h"

#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

float SandwormBossAnimationController::PlayStunAnimation() {
  const auto& worm = *Get<BaseMonster>();
  const bool isInSkill = worm.skillInUse && worm.skillInUse != worm.monsterNormalAttackSkill;
  return isInSkill ? 0 : CharacterAnimatorControl::PlayStunAnimation();
}

}  // namespace Varnholt
