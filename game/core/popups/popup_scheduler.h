#pragma once
#include <deque>

#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

/// A banner that shows one short notice after another, in the order in which they came.
class PopUpScheduler : public Component {
public:
  void SchedulePopup(const std::string& notificationText);

  void OnStart() override;
  void OnDisable() override;

private:
  Routine Display();
  Routine Slide(Vec2 from, Vec2 to);

  Ref<Rectangle> popupContainer;
  Ref<Label> popupText;
  Vec2 startPosition{0}, endPosition{0};  // hidden and shown
  float animationDuration = 0.5f;         // seconds of each slide
  FIELDS(PopUpScheduler, popupContainer, popupText, startPosition, endPosition, animationDuration)

  std::deque<std::string> _notificationQueue;
  RoutineHandle display;
};

}  // namespace Varnholt
