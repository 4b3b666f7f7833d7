/*
 * Registers the listed tags and layers, then applies the rows of meets to the listed layers.
 */
#include "engine/scenes/layer_table.h"

namespace Engine {

void LayerTable::OnLoaded() {
  for (const std::string& name : tags) Tag{std::string_view(name)};
  for (const std::string& name : layers) Layer{std::string_view(name)};
  for (const auto& [layer, others] : meets)
    for (const std::string& name : layers) {
      Layer other{std::string_view(name)};
      const LayerMask* its = meets.Find(other);
      // One row naming the other is enough, whichever row comes first.
      SetLayersMeet(layer, other, others.Has(other) || (its && its->Has(layer)));
    }
}

}  // namespace Engine
