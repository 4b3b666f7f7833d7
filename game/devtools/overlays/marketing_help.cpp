/*
 * Hides interface elements listed by name and restores them from two caches, one of colours and
 * one of active flags; around a new setup they are restored first and hidden again afterwards if
 * hideUI is set.
 */
#include "game/devtools/overlays/marketing_help.h"

#include "engine/ui/graphic.h"

namespace Varnholt {

void MarketingHelp::OnStart() {
  if (onUiSetupStart) onUiSetupStart->AddListener(this, &MarketingHelp::PoseUI);
  if (onUiSetupComplete) onUiSetupComplete->AddListener(this, &MarketingHelp::OnPoseUIComplete);
}

void MarketingHelp::ToogleUI() {
  hideUI ? ShowAllUI() : HideAllUI();
  hideUI = !hideUI;
}

void MarketingHelp::OnPoseUIComplete() {
  if (hideUI) HideAllUI();
}

void MarketingHelp::HideAllUI() {
  // Restores first, since a second pass over hidden elements would store transparent and inactive
  // as their original state.
  ShowAllUI();
  for (Graphic* image : FindAll<Graphic>(true)) {
    if (!std::ranges::count(requiredTransparentUIs, image->node->name)) continue;
    cacheRequiredTransparentUIColors[image] = image->GetColor();
    image->SetColor({0, 0, 0, 0});
  }
  for (Rectangle* element : FindAll<Rectangle>(true)) {
    if (!std::ranges::count(requiredDeactiveUIs, element->node->name)) continue;
    cacheRequiredDeactiveUIEnables[element->node] = element->node->ActiveSelf();
    element->node->SetActive(false);
  }
}

// Empties both caches as it reads them, so a second call changes nothing.
void MarketingHelp::ShowAllUI() {
  for (const auto& [image, color] : std::exchange(cacheRequiredTransparentUIColors, {}))
    if (image) image->SetColor(color);
  for (const auto& [element, wasActive] : std::exchange(cacheRequiredDeactiveUIEnables, {}))
    if (element) element->SetActive(wasActive);
}

}  // namespace Varnholt
