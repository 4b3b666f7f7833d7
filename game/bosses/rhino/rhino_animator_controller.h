/*
 * Turns the steps of the boss's skills into named triggers of its state machine. The charge
 * reaches it as an IRhinoAnimation, the stomp by its own class.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"
#include "game/monsters/animation/rhino_instanced_animation_controller.h"

namespace Varnholt {

/// Leads the state machine of the boss, content/controllers/rhino_boss.yaml.
class RhinoAnimatorController : public CharacterAnimatorControl, public IRhinoAnimation {
public:
  void PlayChargeStart() override { SetTrigger("ChargeStart"); }
  void PlayChargeGore() override { SetTrigger("ChargeGore"); }
  // RhinoChargeAttack waits for as many seconds as this returns before it ends the charge.
  float PlayChargeEnd() override { return SetTrigger("ChargeEnd"); }
  float PlayRotateStart() override { return SetTrigger("RotateStart"); }
  float PlayRotateEnd() override { return SetTrigger("RotateEnd"); }
  void PlayHoofStompStart() { SetTrigger("HoofStompStart"); }
  void PlayHoofStompEnd() { SetTrigger("HoofStompEnd"); }

private:
  FIELDS(RhinoAnimatorController)
};

}  // namespace Varnholt
