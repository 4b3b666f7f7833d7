/*
 * Each update leaves one of two nodes active and the other inactive.
 */
#include "game/core/widgets/buttons/btn_on_off_status.h"

#include "engine/ui/controls/control.h"

namespace Varnholt {

void BtnOnOffStatus::OnUpdateStatus(bool active) {
  onStatus->SetActive(active);
  offStatus->SetActive(!active);
}

}  // namespace Varnholt
