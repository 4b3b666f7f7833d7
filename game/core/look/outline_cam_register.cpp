#include "game/core/look/outline_cam_register.h"

#include "engine/graphics/outline_renderer.h"
#include "game/home/home_ui.h"

namespace Varnholt {

constexpr float secondsUntilHomeStands = 1;

static OutlineRenderer* Outline() {
  return HomeUI::Exists() ? HomeUI::Instance()->selectionOutlineController.Get() : nullptr;
}

void OutlineCamRegister::OnStart() { After("Register", secondsUntilHomeStands); }

/// Whoever stands in another show, such as on a card, keeps the line of that one.
void OutlineCamRegister::Register() {
  auto* renderer = Get<Renderer>();
  if (renderer && !renderer->Outline() && IsActive() && Outline()) Outline()->AddTarget(*renderer);
}

void OutlineCamRegister::OnDisable() {
  if (auto* renderer = Get<Renderer>(); renderer && Outline()) Outline()->RemoveTarget(*renderer);
}

}  // namespace Varnholt
