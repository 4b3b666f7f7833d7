#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

/// What Arthur's three skills share: in his ultimate state they are used whenever they are ready.
class ArthurSkill : public BaseHeroSkill {
public:
  /// Rolls its chance, without the buff on it.
  bool CanUseSkill() override;
  float GetRateActiveSkill() const override;

protected:
  virtual bool Roll();

private:
  bool IsInUltimateState() const;

  FIELDS(ArthurSkill)
};

}  // namespace Varnholt
