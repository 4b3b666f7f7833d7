#pragma once
#include "game/core/scenes/auto_hide_object.h"

namespace Varnholt {

class HealthUI;

/// Hides a health bar, but not before it has shown the last hit to its end.
class AutoHideHealthBar : public AutoHideObject {
public:
  void OnStart() override;
  void Hide() override;

private:
  FIELDS(AutoHideHealthBar)
  Ref<HealthUI> healthUi;
};

}  // namespace Varnholt
