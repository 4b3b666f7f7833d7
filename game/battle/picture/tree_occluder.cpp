/*
 * Counts overlaps for each reported renderer, so a tree under two of them stays faded until both
 * have ended.
 */
#include "game/battle/picture/tree_occluder.h"

#include "engine/time/clock.h"

namespace Varnholt {

void TreeOccluder::UpdateOccluder(Renderer& rend, bool occluded) {
  auto entry = std::ranges::find(trees, &rend, [](const TreeEntry& known) { return known.tree.Get(); });
  if (entry == trees.end()) entry = trees.insert(entry, {&rend});
  entry->occluded += occluded ? 1 : -1;
}

void TreeOccluder::OnFrame() {
  static const Parameter shown("_Opacity");
  std::erase_if(trees, [](const TreeEntry& entry) { return !entry.tree; });  // its stage has gone
  for (TreeEntry& entry : trees) {
    const float goal = entry.occluded >= 1 ? opacity : 1;
    // At speed 8, a frame of 0.02 seconds closes 16 percent of the gap. The cap at 1 keeps a long
    // frame from overshooting.
    entry.opacity = Lerp(entry.opacity, goal, std::min(fadeSpeed * Time::Frame(), 1.0f));
    entry.tree->OwnMaterial().SetFloat(shown, entry.opacity);
  }
}

}  // namespace Varnholt
