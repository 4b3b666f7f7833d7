#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class NumberCounter;

/// For developers: Q sends a counter to a number.
class NumberCounterUpdater : public Component {
public:
  void SetValue();
  void OnFrame() override;

private:
  int testNumber = 0;
  Ref<NumberCounter> numberCounter;
  FIELDS(NumberCounterUpdater, testNumber, numberCounter)
  METHODS(NumberCounterUpdater, SetValue)
};

}  // namespace Varnholt
