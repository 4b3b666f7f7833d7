/*
 * Drives a state machine through the harpy's two volleys and her stun. A volley opens with a start
 * method that sets its counter to zero, and each attack then adds one, so the start has to come
 * before the attacks it counts. The two volleys have separate counters.
 */
#include "game/monsters/animation/harpy_animator_controller.h"

namespace Varnholt {

constexpr std::string_view featherRainCount = "FeatherRainCount", tornadoCount = "TornadoCount";

void HarpyAnimatorController::BeginVolley(std::string_view trigger, std::string_view counter) {
  SetTrigger(trigger);
  if (animator) animator->SetInt(counter, 0);
}

float HarpyAnimatorController::Cast(std::string_view trigger, std::string_view counter, std::string_view clip) {
  SetTrigger(trigger);
  // After a start, three casts leave the counter at 1, 2 and 3.
  if (animator) animator->SetInt(counter, animator->GetInt(counter) + 1);
  // The length is looked up by the clip's name, independently of the trigger, so the two have to
  // be changed together.
  return FindAnimation(clip).length;
}

void HarpyAnimatorController::PlayStartFeatherRain() { BeginVolley("FeatherRain", featherRainCount); }

float HarpyAnimatorController::PlayAttackFeatherRain() {
  return Cast("FeatherRainAttack", featherRainCount, "Harpy_Feather Rain_Attack");
}

void HarpyAnimatorController::PlayStartTornado() { BeginVolley("Tornado", tornadoCount); }

float HarpyAnimatorController::AttackTornado() {
  return Cast("TornadoAttack", tornadoCount, "Harpy_Dust Tornado_Attack");
}

void HarpyAnimatorController::PlayStartStun() {
  SetTrigger("Stun");
  // The flag stays set until EndStun clears it, so the calls belong in pairs.
  SetBool("isStunInGround", true);
}

void HarpyAnimatorController::EndStun() {
  SetTrigger("EndStun");
  SetBool("isStunInGround", false);
}

}  // namespace Varnholt
