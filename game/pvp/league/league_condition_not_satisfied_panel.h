#pragma once
#include "game/core/popups/base_popup.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// How many stars it takes to be in the league.
class LeagueConditionNotSatisfiedPanel : public BasePopup {
public:
  void Show(int currentStar);

private:
  Ref<Label> messageLabel;
  FIELDS(LeagueConditionNotSatisfiedPanel, messageLabel)
};

}  // namespace Varnholt
