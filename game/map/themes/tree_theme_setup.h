#pragma once
#include "engine/graphics/renderer.h"
#include "game/core/names.h"

namespace Varnholt {

/// Paints a prop with the material that it has for a theme.
class TreeThemeSetup : public Component {
public:
  void ApplyTheme(int index);

  std::vector<Ref<Material>> themeMaterials;
  Ref<Renderer> targetRenderer;
  FIELDS(TreeThemeSetup, themeMaterials, targetRenderer)
  METHODS(TreeThemeSetup, ApplyTheme)
};

}  // namespace Varnholt
