#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// The curtain: closes over everything, hides a switch of scenes, and opens again. It moves in the player's time.
class TransitionFX : public Singleton<TransitionFX> {
public:
  bool isClosing = false;  // closed, or on the way there
  bool isShowing = false;  // until it is wide open again

  /// The player's callback of a close that is still under way is replaced. When its owner has gone meanwhile, the
  /// curtain opens again.
  void StartFade(Callback<> onClosed = nullptr);
  void EndFade(Callback<> onOpened = nullptr);
  /// Opens again when it is still closing for something.
  void CallOff();

private:
  Routine FinishClosing();
  Routine FinishOpening();
  void CallEnd();

  Ref<Animator> animator;
  Ref<Node> tooltip;             // there while it is closed
  float timeTransitionAnim = 1;  // seconds, each way
  FIELDS(TransitionFX, animator, tooltip, timeTransitionAnim)

  Callback<> endStartFadeAction, endEndFadeAction;
};

}  // namespace Varnholt
