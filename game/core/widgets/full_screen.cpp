/*
 * Switches off the main camera, model views and canvases behind a full screen while it is enabled,
 * and switches the same ones back on afterwards.
 */
#include "game/core/widgets/full_screen.h"

#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "game/core/widgets/model_view.h"

namespace Varnholt {

bool FullScreen::IsBehind(const Canvas* canvas) const { return canvas && canvas->Order().value_or(0) < behind; }

void FullScreen::OnEnable() {
  std::vector<Component*> covered{MainCamera()};
  for (ModelView* view : FindAll<ModelView>())
    if (IsBehind(Canvas::Of(*view->node))) covered.push_back(view);
  for (Canvas* canvas : FindAll<Canvas>())
    if (IsBehind(canvas)) covered.push_back(canvas);
  // Only what was enabled is noted, so OnDisable doesn't wake what others had switched off.
  for (Component* one : covered)
    if (one && one->IsEnabled()) hidden.emplace_back(one)->SetEnabled(false);
}

void FullScreen::OnDisable() {
  for (const Ref<Component>& one : std::exchange(hidden, {}))
    if (one) one->SetEnabled(true);
}

}  // namespace Varnholt
