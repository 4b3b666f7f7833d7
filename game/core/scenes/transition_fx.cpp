/*
 * Plays the curtain's animations and runs a callback at the end of each direction. StartFade and
 * EndFade set the state at once, then a routine waits timeTransitionAnim of real time and calls
 * back. Since the direction can turn during that wait, the routines read isClosing afterwards
 * instead of assuming it.
 */
#include "game/core/scenes/transition_fx.h"

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "game/core/time/game_helper.h"

namespace Varnholt {

// Emptied before the call, so a callback can start another fade and leave its own action there.
static void CallOnce(Callback<>& action) { std::exchange(action, nullptr)(); }

void TransitionFX::StartFade(Callback<> onClosed) {
  if (onClosed.IsOwnerGone()) return;  // nobody would open it again
  Log("Start fade");
  isClosing = isShowing = true;
  if (onClosed) endStartFadeAction = std::move(onClosed);
  animator->PlayState("TransitionMaskIn");
  GameHelper::ResetTimeScale();  // what held the time is being left
  StartRoutine(FinishClosing());
}

Routine TransitionFX::FinishClosing() {
  co_await RealSeconds(timeTransitionAnim);
  Log("End start fade action");
  tooltip->SetActive(isClosing);  // it may be opening again
  if (endStartFadeAction.IsOwnerGone()) EndFade();
  CallOnce(endStartFadeAction);
}

void TransitionFX::EndFade(Callback<> onOpened) {
  if (onOpened) endEndFadeAction = std::move(onOpened);
  if (!isClosing) return CallEnd();
  Log("End fade");
  isClosing = false;
  tooltip->SetActive(false);
  animator->PlayState("TransitionMaskOut");
  StartRoutine(FinishOpening());
}

void TransitionFX::CallOff() {
  // The action is emptied once the curtain has closed, so a switch already begun isn't disturbed.
  if (!endStartFadeAction) return;
  endStartFadeAction = nullptr;
  EndFade();
}

Routine TransitionFX::FinishOpening() {
  co_await RealSeconds(timeTransitionAnim);
  CallEnd();
}

void TransitionFX::CallEnd() {
  Log("End fade action");
  CallOnce(endEndFadeAction);
  isShowing = isClosing;  // it may be closing again
}

}  // namespace Varnholt
