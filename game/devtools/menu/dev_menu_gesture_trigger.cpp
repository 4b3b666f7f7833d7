/*
 * Follows a single finger from its first touch to its release and toggles the menu's canvas if the
 * way was a swipe from the left edge.
 */
#include "game/devtools/menu/dev_menu_gesture_trigger.h"

#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

constexpr float edgePart = 0.25f;    // of the screen's width
constexpr float largestDrift = 100;  // pixels up or down

void DevMenuGestureTrigger::ToggleMenu() { devMenuCanvas->SetEnabled(!devMenuCanvas->IsEnabled()); }

void DevMenuGestureTrigger::OnFrame() {
  DetectSwipe();
  // Follows the window's size: 1080 pixels wide gives 270. It is set after the detection, so a new
  // width counts from the next frame.
  edgeThreshold = edgePart * float(Window::Size().x);
}

void DevMenuGestureTrigger::DetectSwipe() {
  if (!AreOverlaysShown() || Touches().size() != 1) {
    // A second finger gives up the swipe for good; lifting it again doesn't resume it.
    tracking = false;
    return;
  }
  const Touch& touch = Touches().front();
  if (touch.phase == TouchPhase::Begin) {
    tracking = touch.position.x <= edgeThreshold && !SelectedElement();
    touchStart = touch.position;
  } else if (touch.phase == TouchPhase::End && std::exchange(tracking, false)) {
    const Vec2 way = touch.position - touchStart;
    // With a threshold of 100, a way of (150, -40) toggles the menu; (150, 120) drifts too far,
    // and (-150, 0) goes left.
    if (way.x > swipeThreshold && std::abs(way.y) < largestDrift) ToggleMenu();
  }
}

}  // namespace Varnholt
