#include "game/home/bag/bag_ui.h"

namespace Varnholt {

void BagUI::Close() { node->SetActive(false); }

}  // namespace Varnholt
