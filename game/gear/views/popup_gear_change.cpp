#include "game/gear/views/popup_gear_change.h"

namespace Varnholt {

void PopupGearChange::Load(const std::string& /*actionMsg*/, int /*ownerId*/, Callback<> /*onConfirm*/) {}

}  // namespace Varnholt
