#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// The curtain: closes over everything, hides a switch of scenes, and opens again.
class TransitionFX : public Singleton<TransitionFX> {
public:
  bool isClosing = false;  // closed, or on the way there
  bool isShowing = false;  // until it is wide open again

  /// The player's callback of a close that is still under way is replaced.
  void StartFade(std::function<void()> onClosed = nullptr);
  void EndFade(std::function<void()> onOpened = nullptr);

private:
  Routine FinishClosing();
  Routine FinishOpening();
  void CallEnd();

  Ref<Animator> animator;
  Ref<Node> tooltip;             // there while it is closed
  float timeTransitionAnim = 1;  // seconds, each way
  FIELDS(TransitionFX, animator, tooltip, timeTransitionAnim)

  std::function<void()> endStartFadeAction, endEndFadeAction;
};

}  // namespace Varnholt
