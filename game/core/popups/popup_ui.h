/// Popups of which there is one each, and what all of them do when they come and go.
#pragma once
#include "engine/scenes/closing.h"
#include "engine/tweens/tween.h"
#include "game/core/singleton.h"

namespace Engine {
class Graphic;
}

namespace Varnholt {

ENUM(PopUpAnimate,
     SLIDEDOWN,   // from above, and back there
     FADEIN,      // the background fades, the window is there at once
     SCALE,       // the window grows and shrinks
     AUTO_CLOSE,  // slides, and leaves by itself
     FADE_SLIDE)  // fades in, slides out

/// Shows whenever its object is activated, in the player's time: a paused game still moves its popups.
class AnimatedPopup : public SingleInstance, public IClosing {
public:
  std::function<void()> onDone;  // a second after it has come

  void OnEnable() override;
  /// Leaves; does nothing while it is not active.
  virtual void Close();
  bool IsClosing() const override { return hiding.IsRunning(); }

protected:
  void StartShowing();

  bool isHideObjectWhenClose = true;  // else only the background's object is deactivated
  PopUpAnimate animate = PopUpAnimate::SLIDEDOWN;
  Ease easeType = Ease::InQuad;
  float autoCloseTime = 5;  // seconds of game time
  Ref<Graphic> backGround;
  Ref<Node> window;  // without one, sliding popups move as a whole
  bool destroyOnClose = true;
  float animateTime = 0.3f;  // seconds
  float _moveY = 1000;       // where the window slides from
  FIELDS(AnimatedPopup, isHideObjectWhenClose, animate, easeType, autoCloseTime, backGround, window, destroyOnClose,
         animateTime, _moveY)
  METHODS(AnimatedPopup, Close)

private:
  Routine ShowSequence();
  Routine HideSequence();
  Routine CloseByItself();
  void SlideIn();
  void SlideOut();
  void UndoSlideOut();

  RoutineHandle hiding;
  Tween slidingOut;
  std::optional<Vec3> placeBeforeSlide;
};

template <class T>
class PopupUI : public FastSingleton<T, AnimatedPopup> {};

}  // namespace Varnholt
