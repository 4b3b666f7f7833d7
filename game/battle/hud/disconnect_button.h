#pragma once
#include "engine/ui/controls/control.h"
#include "game/core/names.h"

namespace Varnholt {

/// Leads from a battle straight home, without a result.
class DisconnectButton : public Button {
public:
  void LeaveMatch();
  FIELDS(DisconnectButton)
  METHODS(DisconnectButton, LeaveMatch)
};

}  // namespace Varnholt
