#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Tells, once, that the knight has come here.
class TutorialTriggerArea : public Component {
public:
  void OnContactEnter(Collider& other) override;

private:
  Ref<GameEvent> triggerEvent;
  bool hasRaiseEvent = false;
  FIELDS(TutorialTriggerArea, triggerEvent, hasRaiseEvent)
};

}  // namespace Varnholt
