#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

/// The harpy queen's state machine, which counts the casts of a volley. Numbers are lengths of clips, in seconds.
class HarpyAnimatorController : public CharacterAnimatorControl {
public:
  void PlayStartFeatherRain();
  float PlayAttackFeatherRain();
  void PlayStartTornado();
  float AttackTornado();
  void PlayStartStun();
  void EndStun();

private:
  void BeginVolley(std::string_view trigger, std::string_view counter);
  float Cast(std::string_view trigger, std::string_view counter, std::string_view clip);

  FIELDS(HarpyAnimatorController)
};

}  // namespace Varnholt
