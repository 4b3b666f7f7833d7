#include "game/home/badges/noti_button.h"

namespace Varnholt {

void NotiButton::LoadNotify() { noti->SetActive(false); }

}  // namespace Varnholt
