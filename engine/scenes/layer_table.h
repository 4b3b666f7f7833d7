/// Which tags and layers there are: content/settings/layers.yaml. The program reads it before anything else.
#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/labels.h"

namespace Engine {

class LayerTable : public Asset {
public:
  std::vector<std::string> tags, layers;
  Map<Layer, LayerMask> meets;
  FIELDS(LayerTable, tags, layers, meets)

  /// Puts it in force.
  void OnLoaded() override;
};

}  // namespace Engine
