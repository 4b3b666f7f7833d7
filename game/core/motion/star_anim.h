#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Varnholt {

/// Breathes as long as it is shown.
class StarAnim : public Component {
public:
  void OnEnable() override;
  void OnDisable() override { breathing.Stop(); }

private:
  FIELDS(StarAnim)
  Tween breathing;
};

}  // namespace Varnholt
