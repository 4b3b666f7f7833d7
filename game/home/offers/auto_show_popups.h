/// Everything that the home screen shows by itself.
#pragma once
#include "game/home/offers/abstract_auto_show_popup.h"

namespace Varnholt {

/// In the order in which they are asked.
std::vector<std::unique_ptr<AbstractAutoShowPopup>> AutoShowPopups();

}  // namespace Varnholt
