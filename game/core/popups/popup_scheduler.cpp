/*
 * Plays queued notices one at a time through a single routine, which a new text starts when none
 * is running; otherwise the running loop picks the text up before it hides the banner.
 */
#include "game/core/popups/popup_scheduler.h"

#include "engine/time/clock.h"
#include "engine/ui/label.h"

namespace Varnholt {

constexpr float stay = 2;  // seconds

void PopUpScheduler::OnStart() {
  // A notice scheduled before the start is already showing and must not be hidden.
  if (!display.IsRunning()) popupContainer->node->SetActive(false);
}

void PopUpScheduler::OnDisable() { popupContainer->node->SetActive(false); }

void PopUpScheduler::SchedulePopup(const std::string& notificationText) {
  _notificationQueue.push_back(notificationText);
  if (display.IsRunning()) return;
  popupContainer->node->SetActive(true);
  display = StartRoutine(Display());
}

Routine PopUpScheduler::Display() {
  while (!_notificationQueue.empty()) {
    popupText->SetText(_notificationQueue.front());
    _notificationQueue.pop_front();
    co_await Slide(startPosition, endPosition);
    co_await Seconds(stay);
    co_await Slide(endPosition, startPosition);
  }
  popupContainer->node->SetActive(false);
}

Routine PopUpScheduler::Slide(Vec2 from, Vec2 to) {
  for (float elapsed = 0; elapsed < animationDuration; elapsed += Time::Frame()) {
    popupContainer->SetAnchoredPosition(glm::mix(from, to, elapsed / animationDuration));
    co_await NextFrame();
  }
  // The loop ends short of the goal, so this sets it exactly; a duration of 0 comes straight here.
  popupContainer->SetAnchoredPosition(to);
}

}  // namespace Varnholt
