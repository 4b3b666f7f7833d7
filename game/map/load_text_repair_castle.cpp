/*
 * Switches a sign between message and button, and places and scales it anew in each late update.
 */
#include "game/map/load_text_repair_castle.h"

#include "engine/graphics/camera.h"
#include "engine/ui/controls/control.h"

namespace Varnholt {

void LoadTextRepairCastle::Show(bool withButton) {
  btnFix->node->SetActive(withButton);
  contentText->SetActive(!withButton);
  node->SetActive(true);
}

void LoadTextRepairCastle::OnStart() { mainCamera = MainCamera(); }

void LoadTextRepairCastle::OnLate() {
  // Without a target or camera the sign stays where it was.
  if (target && mainCamera) node->SetPosition({Vec2(mainCamera->ToScreen(target->Position() + offset)), 0});
  UpdateScale();
}

// A zoom of 0.5 gives three quarters of full size.
void LoadTextRepairCastle::UpdateScale() { node->SetLocalScale(Lerp(0.5f, 1.0f, cameraZoomVariable->Value())); }

}  // namespace Varnholt
