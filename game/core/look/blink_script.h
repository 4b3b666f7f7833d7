#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Hides and shows an object again and again for a while.
class BlinkScript : public Component {
public:
  /// Does nothing while it blinks already.
  void Blink();
  void OnFrame() override;

private:
  void StopBlink();

  Ref<Node> targetObject;
  int timeBlink = 4;
  float blinkInterval = 5;  // frames from one change to the next; seconds for each of the `timeBlink` until it ends
  FIELDS(BlinkScript, targetObject, timeBlink, blinkInterval)
  METHODS(BlinkScript, Blink, StopBlink)

  bool isBlinking = false;
  float timeCounter = 0;
};

}  // namespace Varnholt
