#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class TeslaHealthComponent;

/// Makes Tesla faster for a while, during which its cooldown stands still. The mythic one hits harder, behind a shield.
class OverchargeSkill : public BaseHeroSkill {
public:
  void UseSkill() override;
  /// Takes back all that it has added; its cooldown starts then.
  void EndSkill();
  /// The same, also for one that has only just been cast.
  void BreakOff();
  void UnlockSignature(float asMultiplier, float msMultiplier);
  using BaseHeroSkill::UnlockMythic;
  /// A share of her health.
  void UnlockMythic(float shieldRate);

  void OnFrame() override;

private:
  TeslaHealthComponent& HealthComponent() const;
  Routine Show();
  void Begin();
  void PlaySoundLoop();

  Ref<Node> vfx;
  Ref<Node> sfx;                // hums while it is on
  float buffAtkDmgRate = 0.3f;  // of her basic damage, at the mythic level
  FIELDS(OverchargeSkill, vfx, sfx, buffAtkDmgRate)
  METHODS(OverchargeSkill, EndSkill, PlaySoundLoop)

  RoutineHandle cast;
  bool isActivated = false;
  float curBuffAs = 0, curBuffMs = 0, currDmgBuff = 0;  // what it has added
  float asMultiplier = 1, msMultiplier = 1;
  float shieldRate = 0;
};

}  // namespace Varnholt
