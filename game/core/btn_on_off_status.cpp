/*
 * Shows one of two nodes and hides the other, by one flag.
 */
#include "game/core/btn_on_off_status.h"

#include "engine/ui/control.h"

namespace Varnholt {

void BtnOnOffStatus::OnUpdateStatus(bool active) {
  onStatus->SetActive(active);
  offStatus->SetActive(!active);
}

}  // namespace Varnholt
