#pragma once
#include "engine/format/date_time.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Counts down to the moment at which an offer changes. Hidden it rests, and goes on when it is shown again.
class ShopUITimerCooldownLabel : public Component {
public:
  void SetCooldownTime(DateTime time);

  void OnEnable() override;

private:
  std::string timeFormat = "SHOP_REFRESH_IN";  // a key of the text table
  Ref<Label> timeLabel;
  FIELDS(ShopUITimerCooldownLabel, timeFormat, timeLabel)

  std::optional<DateTime> targetTime;
  RoutineHandle countdown;
};

}  // namespace Varnholt
