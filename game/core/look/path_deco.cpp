/*
 * Writes tiling and offset into the values of single renderers, so the material they share stays
 * as it is.
 */
#include "game/core/look/path_deco.h"

namespace Varnholt {

static void PlaceTexture(Renderer& renderer, Vec2 tilings, Vec2 offset) {
  static const Parameter placement("_MainTex_ST");
  // The values are read first and written back whole, to keep the others set there.
  ParameterValues values = renderer.Values();
  values.SetVector(placement, Vec4(tilings, offset));
  renderer.SetValues(values);
}

void PathDeco::OnStart() { PlaceTexture(*Get<Renderer>(), tilings, offest); }

void SharedMaterialUV::OnStart() {
  // The shorter list decides: with three renderers and two offsets the third is left alone.
  for (size_t i = 0; i < std::min(renderers.size(), offsets.size()); ++i)
    if (renderers[i]) PlaceTexture(*renderers[i], tilings, offsets[i]);
}

}  // namespace Varnholt
