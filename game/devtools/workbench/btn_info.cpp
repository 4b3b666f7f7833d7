/*
 * Slides a button into view on S and out again on H. At the start it notes the place the button
 * has in the scene as its goal and moves it off to the side, so it is out of view until first
 * called.
 */
#include "game/devtools/workbench/btn_info.h"

#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas.h"

namespace Varnholt {

void BtnInfo::OnStart() {
  // Window pixels become canvas units: 1920 pixels at 2 per unit are 960.
  const float screenWidth = float(Window::Size().x) / Canvas::Of(*node)->PixelsPerUnit();
  onScreenPosition = buttonRectTransform->AnchoredPosition();
  // Screen and button width together: 960 and 200 give x = 1160. The height is kept, so the slide
  // is level.
  offScreenPosition = {buttonRectTransform->Width() + screenWidth, onScreenPosition.y};
  buttonRectTransform->SetAnchoredPosition(offScreenPosition);
}

void BtnInfo::OnFrame() {
  if (WasKeyPressed(Key::S)) ShowButton();
  if (WasKeyPressed(Key::H)) HideButton();
}

void BtnInfo::ShowButton() {
  Tween::MoveAnchored(buttonRectTransform, onScreenPosition, animationDuration).With(Ease::OutQuad);
}

void BtnInfo::HideButton() {
  Tween::MoveAnchored(buttonRectTransform, offScreenPosition, animationDuration).With(Ease::InQuad);
}

}  // namespace Varnholt
