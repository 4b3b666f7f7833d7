/*
 * Looks up the sun and the water by name at the start, then sets the intensity of the one and the
 * colors of the other. A node or component that isn't found is passed over.
 */
#include "game/core/look/environment_custom.h"

#include "engine/graphics/light.h"
#include "engine/graphics/renderer.h"

namespace Varnholt {

static void TintWater(Material& water) {
  for (auto [name, color] : {std::pair{"_ColorA", Color(0.137f, 0.31f, 0.435f)},
                             {"_ColorB", Color(0.149f, 0.31f, 0.471f)},
                             {"_TopFoamColor", Color(0.749f, 0.855f, 1, 0.15f)}})
    if (water.Has(name)) water.SetColor(name, color);
}

void EnvironmentCustom::OnStart() {
  if (Node* sun = FindNode("Directional Light"))
    if (auto* light = sun->Get<DirectionalLight>()) light->intensity = lightIntensity;
  if (Node* water = FindNode("water(Clone)"))
    if (auto* renderer = water->Get<Renderer>()) TintWater(renderer->OwnMaterial());
}

}  // namespace Varnholt
