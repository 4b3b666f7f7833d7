/*
 * Keeps two sides of a link in step: the list of targets here and the outline that each renderer
 * names.
 */
#include "engine/graphics/outline_renderer.h"

#include "engine/graphics/painters/batches.h"

namespace Engine {

void AddOutline(const OutlineRenderer* outline, std::vector<const OutlineRenderer*>& to) {
  if (outline && outline->IsActive() && std::find(to.begin(), to.end(), outline) == to.end()) to.push_back(outline);
}

void OutlineRenderer::AddTarget(Renderer& renderer) {
  // Empty references go first, so they do not pile up over many calls.
  std::erase_if(targets, [](const Ref<Renderer>& target) { return !target; });
  if (std::find(targets.begin(), targets.end(), &renderer) == targets.end()) targets.push_back(&renderer);
  renderer.SetOutline(this);
}

void OutlineRenderer::RemoveTarget(Renderer& renderer) {
  std::erase_if(targets, [&](const Ref<Renderer>& target) { return !target || target == &renderer; });
  // Another outline may have taken the renderer since, while it still stands in this list; that
  // newer link must stay.
  if (renderer.Outline() == this) renderer.SetOutline(nullptr);
}

void OutlineRenderer::ClearTargets() {
  for (const Ref<Renderer>& target : targets)
    if (target && target->Outline() == this) target->SetOutline(nullptr);
  targets.clear();
}

}  // namespace Engine
