/*
 * Passes calls from the game on to the overlays, and does nothing where the overlay concerned does
 * not exist.
 */
#include "game/devtools/hooks.h"

#include "game/devtools/overlays/building_data_renderer.h"
#include "game/devtools/overlays/fps_display.h"
#include "game/devtools/overlays/round_timer_debugger.h"

namespace Varnholt::DevTools {

void StartRound() {
  if (const auto& timer = RoundTimerDebugger::instance) timer->StartRound();
}
void StopRound() {
  if (const auto& timer = RoundTimerDebugger::instance) timer->StopRound();
}
void EndGame() {
  if (const auto& timer = RoundTimerDebugger::instance) timer->EndGame();
}

// Brings back a display that its OnStart switched off outside developer mode. Its figures still
// appear only while AreOverlaysShown agrees.
void ShowFps() {
  if (const auto& display = FpsDisplay::instance) display->node->SetActive(true);
}

void Subscribe(BaseBuilding& building) {
  if (auto* labels = BuildingDataRenderer::Instance()) labels->Subscribe(building);
}
void Unsubscribe(BaseBuilding& building) {
  if (auto* labels = BuildingDataRenderer::Instance()) labels->Unsubscribe(building);
}

}  // namespace Varnholt::DevTools
