#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(AOEIndicatorType, BOX, CIRCLE, LONG)

/// Marks on the ground where a blow will land, and goes when it does.
class AOEIndicator : public Component {
public:
  /// `onComplete` comes after `time` seconds, unless it is destroyed before.
  void Init(AOEIndicatorType type, Vec3 size, float time, std::function<void()> onComplete);

private:
  Routine Warn(float time, std::function<void()> onComplete);

  Map<AOEIndicatorType, Ref<Node>> dictIndicator;  // an inactive child for each shape
  FIELDS(AOEIndicator, dictIndicator)
};

}  // namespace Varnholt
