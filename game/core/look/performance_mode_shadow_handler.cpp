/*
 * Switches the shadow nodes on for a low device, and off otherwise, also while no manager or
 * chosen level exists.
 */
#include "game/core/look/performance_mode_shadow_handler.h"

#include "game/core/look/quality_manager.h"

namespace Varnholt {

void PerformanceModeShadowHandler::Apply() const {
  bool isLow = QualityManager::Exists() && QualityManager::Instance()->IsLowDevice();
  for (const Ref<Node>& shadow : shadows)
    if (shadow) shadow->SetActive(isLow);
}

}  // namespace Varnholt
