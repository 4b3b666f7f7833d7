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
  void ShakeCamera() const;
  /// Waits for what is left of its clip, and says that it is done.
  Routine Finish(float secondsLeft);

private:
  bool IsInUltimateState() const;

  FIELDS(ArthurSkill)
};

/// An effect that plays when it is switched on begins again, also while it still shows.
void ShowAnew(Node& effect);

}  // namespace Varnholt
