#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Passes on what enters and leaves the trigger of its object.
class TriggerChecker : public Component {
public:
  Event<Collider&> onTriggerEnter, onTriggerExit;

  void OnContactEnter(Collider& other) override { onTriggerEnter(other); }
  void OnContactExit(Collider& other) override { onTriggerExit(other); }

private:
  FIELDS(TriggerChecker)
};

}  // namespace Varnholt
