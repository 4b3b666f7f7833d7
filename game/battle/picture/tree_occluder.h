#pragma once
#include "engine/graphics/renderer.h"
#include "game/core/names.h"

namespace Varnholt {

/// Fades trees out while somebody reports that they hide the squad.
class TreeOccluder : public Component {
public:
  /// An overlap with that tree begins or ends.
  void UpdateOccluder(Renderer& rend, bool occluded);
  void OnFrame() override;

private:
  struct TreeEntry {
    Ref<Renderer> tree;
    float opacity = 1;
    int occluded = 0;  // overlaps
  };

  float opacity = 0.3f;  // of a faded tree
  float fadeSpeed = 8;   // share of what is left to go, for each second
  FIELDS(TreeOccluder, opacity, fadeSpeed)

  std::vector<TreeEntry> trees;
};

}  // namespace Varnholt
