/*
 * Gives the target renderer the material stored at the requested index. Without a renderer, or
 * with an index outside the list, it logs a warning and leaves the look as it was.
 */
#include "game/map/themes/tree_theme_setup.h"

#include "engine/base/log.h"

namespace Varnholt {

void TreeThemeSetup::ApplyTheme(int index) {
  if (!targetRenderer) return LogWarning("TreeThemeSetup: Missing Renderer!");
  if (index < 0 || index >= std::ssize(themeMaterials)) return LogWarning("TreeThemeSetup: Invalid theme index!");
  Material& material = *themeMaterials[size_t(index)];
  targetRenderer->SetMaterial(material);
  Log("TreeThemeSetup: Switched to theme #" + std::to_string(index) + " (" + material.key + ")");
}

}  // namespace Varnholt
