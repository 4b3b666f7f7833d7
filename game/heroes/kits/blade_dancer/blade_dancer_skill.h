#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class BladeDancerController;

/// What the dancer's skills share.
class BladeDancerSkill : public BaseHeroSkill {
protected:
  BladeDancerController& Dancer() const;
  /// Her own test: neither buffs nor a lone fight better the chance.
  bool IsReadyAndLucky(float chance) const;
  /// Ways to throw several at once, `degrees` apart around `direction`.
  static std::vector<Quat> Fan(Vec3 direction, int count, float degrees);

private:
  FIELDS(BladeDancerSkill)
};

}  // namespace Varnholt
