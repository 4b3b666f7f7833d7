#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class HealthUI;

/// Shows how far something is charged, from the moment it becomes active; three levels fill it.
class ChargeBar : public Component {
public:
  std::function<void()> OnChargingDone;

  /// Ends the charging and hides the bar. Nothing before the first level is full.
  void Interupt();
  /// Full levels.
  int GetNumChanneling() const { return int(counter / timeChanneling); }

  void OnEnable() override;
  void OnFrame() override;

private:
  Ref<HealthUI> progressBar;
  float timeChanneling = 1.5f;  // seconds for each level
  float MAX_TIME_CHANNELING = 4.5f;
  FIELDS(ChargeBar, progressBar, timeChanneling, MAX_TIME_CHANNELING)

  float counter = 0;
  bool isCounting = false;
};

}  // namespace Varnholt
