/*
 * Picks one of two configured shaders for the portal at start; without a QualityManager the device
 * counts as a fast one.
 */
#include "game/pve/stages/pieces/rpg_gate_performance_adapter.h"

#include "engine/graphics/material.h"
#include "engine/graphics/renderer.h"
#include "game/core/look/quality_manager.h"

namespace Varnholt {

void RpgGatePerformanceAdapter::OnStart() {
  const bool isLowDevice = QualityManager::Exists() && QualityManager::Instance()->IsLowDevice();
  renderer->OwnMaterial().SetShader(isLowDevice ? lowDeviceShader : highDeviceShader);
}

}  // namespace Varnholt
