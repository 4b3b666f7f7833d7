#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class GunMasterHeroController;

/// A skill that may fire for seconds: his death, the end of the fight, the next stage and its own next use break it
/// off.
class GunMasterSkill : public BaseHeroSkill {
public:
  void UseSkill() override;
  void BreakOff() { StopAllRoutines(); }
  virtual void OnDeath() { BreakOff(); }

protected:
  virtual Routine Show() = 0;
  /// He stands still again, and the cooldown counts from here.
  void EndCast();
  GunMasterHeroController& GunMaster() const;

private:
  FIELDS(GunMasterSkill)
};

}  // namespace Varnholt
