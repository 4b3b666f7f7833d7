#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A badge that swells for a moment when it changes.
class BubbleScoreEff : public Component {
public:
  void ShowEff();

private:
  Routine Bubble();

  float largeScale = 1.2f;
  float animTime = 10;  // frames at normal speed, each way
  FIELDS(BubbleScoreEff, largeScale, animTime)
  METHODS(BubbleScoreEff, ShowEff)
};

}  // namespace Varnholt
