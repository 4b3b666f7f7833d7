/*
 * Gives each move of the boss a method that plays its clip by name through the base class. Some
 * return the clip's length, for callers that time themselves by it; the others return nothing. The
 * two overrides let code that knows only the base type play this boss's dash.
 */
#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

class AssassinBossAnimationController : public InstancedAnimationController {
public:
  // These give their length.
  float PlayAttackInvisible() { return PlayAnimation(animAttackInvisible); }
  float PlayAttackSmokeBomb() { return PlayAnimation(animAttackSmokeBomb); }
  float PlayDashStart() { return PlayAnimation(animDashStart); }
  float PlayDashEnd() override { return PlayAnimation(animDashEnd); }

  // Hands over the opening and the loop together, so the pose can be held for however long the
  // charge lasts.
  void PlayChargeGrimTooth() { PlayStartSkillAnimation(animAttackGrimToothStart, animAttackGrimToothLoop); }
  // Played again for each volley, whose timing comes from the skill and not from the clip.
  void PlayAttackGrimTooth() { PlayAnimation(animAttackGrimTooth); }
  void PlayAttackGrimToothEnd() { PlayAnimation(animAttackGrimToothEnd); }
  void PlayDashLoop() override { PlayAnimation(animDashLoop); }

private:
  std::string animAttackInvisible = "Strike", animAttackSmokeBomb = "SmokeBomb";
  std::string animAttackGrimToothStart = "GrimToothStart", animAttackGrimToothLoop = "GrimToothLoop",
              animAttackGrimTooth = "GrimTooth", animAttackGrimToothEnd = "GrimToothEnd";
  std::string animDashStart = "DashStart", animDashLoop = "DashLoop", animDashEnd = "DashEnd";
  FIELDS(AssassinBossAnimationController, animAttackInvisible, animAttackSmokeBomb, animAttackGrimToothStart,
         animAttackGrimToothLoop, animAttackGrimTooth, animAttackGrimToothEnd, animDashStart, animDashLoop, animDashEnd)
};

}  // namespace Varnholt
