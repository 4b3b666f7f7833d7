/*
 * Toggles an object by frames until a delayed call to `StopBlink` ends it.
 */
#include "game/core/look/blink_script.h"

#include "engine/time/clock.h"

namespace Varnholt {

void BlinkScript::Blink() {
  if (isBlinking) return;
  timeCounter = 0;
  isBlinking = true;
  After("StopBlink", blinkInterval * float(timeBlink));
}

void BlinkScript::OnFrame() {
  // Adds the time scale per frame, so slowed time blinks more slowly.
  if (!isBlinking || (timeCounter += Time::Scale()) < blinkInterval) return;
  timeCounter = 0;
  targetObject->SetActive(!targetObject->ActiveSelf());
}

void BlinkScript::StopBlink() {
  isBlinking = false;
  // The last toggle may have left it hidden.
  targetObject->SetActive(true);
}

}  // namespace Varnholt
