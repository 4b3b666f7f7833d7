#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class IceBearHeroController;

/// What the ice bear's skills share.
class IceBearSkill : public BaseHeroSkill {
protected:
  IceBearHeroController& Bear() const;
  /// Plays a clip and gives its length. A cast goes on after his death and after a victory, but he stays down, or
  /// cheers.
  float Play(const std::string& clip);
  /// Hits all around with the skill's damage, of which ice force makes more.
  Targets Blast(Vec3 center, float radius, bool deadKnockBack = false);

private:
  FIELDS(IceBearSkill)
};

}  // namespace Varnholt
