/*
 * Runs a popup's coming and going as two routines, which choose their steps by the animate mode.
 * Activation starts the show sequence, after stopping a hide that is still running and putting
 * back a window that slid out. Close starts the hide sequence, whose last step destroys the node,
 * deactivates it or deactivates the background, depending on two flags.
 */
#include "game/core/popups/popup_ui.h"

#include "engine/ui/graphic.h"

namespace Varnholt {

constexpr float doneDelay = 1;  // seconds

void AnimatedPopup::OnEnable() {
  StartShowing();
  if (animate == PopUpAnimate::AUTO_CLOSE) StartRoutine(CloseByItself());
}

void AnimatedPopup::Close() {
  // A second call while the popup is leaving starts nothing, so the sequence is not run twice at
  // once.
  if (node->IsActive() && !hiding.IsRunning()) hiding = StartRoutine(HideSequence());
}

void AnimatedPopup::StartShowing() {
  hiding.Stop();  // or it would take away what shows again
  UndoSlideOut();
  StartRoutine(ShowSequence());
}

Routine AnimatedPopup::CloseByItself() {
  co_await Seconds(autoCloseTime);
  Close();
}

Routine AnimatedPopup::ShowSequence() {
  switch (animate) {
    case PopUpAnimate::SLIDEDOWN:
    case PopUpAnimate::AUTO_CLOSE:
      SlideIn();
      break;
    case PopUpAnimate::SCALE:
      backGround->node->SetActive(true);
      window->SetLocalScale(0);
      window->SetActive(true);
      Tween::Scale(window, 1, animateTime).With(easeType).InRealTime();
      break;
    case PopUpAnimate::FADEIN:
    case PopUpAnimate::FADE_SLIDE:
      if (backGround) Tween::Fade(backGround, 1, animateTime).InRealTime();
      window->SetActive(true);
      co_await RealSeconds(animateTime);
  }
  // Slides and scaling are not waited for, so this second includes their movement; with the
  // default animateTime a fade calls onDone 0.3 + 1 = 1.3 seconds after it began.
  co_await RealSeconds(doneDelay);
  if (onDone) onDone();
}

Routine AnimatedPopup::HideSequence() {
  switch (animate) {
    case PopUpAnimate::SLIDEDOWN:
    case PopUpAnimate::AUTO_CLOSE:
    case PopUpAnimate::FADE_SLIDE:
      SlideOut();
      co_await Seconds(animateTime);
      break;
    case PopUpAnimate::SCALE:
      Tween::Scale(window, 0, animateTime).With(Ease::OutQuad).InRealTime();
      co_await RealSeconds(animateTime);
      break;
    case PopUpAnimate::FADEIN:
      if (window) window->SetActive(false);
      if (backGround) Tween::Fade(backGround, 0, animateTime).InRealTime();
      co_await RealSeconds(animateTime);
  }
  // destroyOnClose wins: isHideObjectWhenClose matters when it is false.
  if (destroyOnClose)
    Destroy(node);
  else if (isHideObjectWhenClose)
    node->SetActive(false);
  else
    backGround->node->SetActive(false);
}

static Tween MoveToHeight(Node& moved, float height, float seconds) {
  Vec3 place = moved.LocalPosition();
  return Tween::MoveLocal(&moved, {place.x, height, place.z}, seconds).InRealTime();
}

void AnimatedPopup::SlideIn() {
  if (window && backGround) {
    backGround->SetAlpha(0);
    Tween::Fade(backGround, 1, animateTime).InRealTime();
  }
  Node& moved = window ? *window : *node;
  Vec3 place = moved.LocalPosition();
  // Starts at _moveY and ends at local height 0, whatever the height was before; x and z stay.
  moved.SetLocalPosition({place.x, _moveY, place.z});
  MoveToHeight(moved, 0, animateTime).With(easeType);
}

void AnimatedPopup::SlideOut() {
  if (window && backGround) Tween::Fade(backGround, 0, animateTime).InRealTime();
  Node& moved = window ? *window : *node;
  placeBeforeSlide = moved.LocalPosition();
  slidingOut = MoveToHeight(moved, _moveY, animateTime).With(Ease::InExpo);
}

// Restores the place stored by SlideOut, once, since the exchange empties it. FADE_SLIDE depends
// on this: its show sequence does not place the window, which would stay up at _moveY. The tween
// has to stop first, or it would go on moving the window.
void AnimatedPopup::UndoSlideOut() {
  if (!placeBeforeSlide) return;
  slidingOut.Stop();
  (window ? *window : *node).SetLocalPosition(*std::exchange(placeBeforeSlide, std::nullopt));
}

}  // namespace Varnholt
