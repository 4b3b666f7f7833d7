/*
 * Draws random spots in a rectangle around its node, rejects those outside a kind's band from the
 * shore or too near a path, and puts a copy of the template on the rest.
 */
#include "game/map/scatter.h"

#include <random>

#include "engine/figures/figure.h"
#include "engine/graphics/painters/shore.h"
#include "engine/scenes/node.h"
#include "game/map/ground_patch.h"

namespace Varnholt {

constexpr float besidePatches = 0.5f;  // metres
constexpr float smallest = 0.8f, largest = 1.25f;
// A kind with a count of 10 gets 300 tries in all; a crowded area ends with fewer pieces, not an
// endless loop.
constexpr int triesForEach = 30;

void Scatter::OnStart() {
  // Keeps its default seed, so each start draws the same numbers.
  std::minstd_rand numbers;
  auto draw = [&](float from, float to) { return Lerp(from, to, float(numbers()) / float(numbers.max())); };
  std::vector<GroundPatch*> patches = node->Parent()->GetAllInChildren<GroundPatch>();
  for (const Strewn& kind : strewn)
    for (int placed = 0, tries = kind.count * triesForEach; placed < kind.count && tries > 0; --tries) {
      Vec3 place = node->Position() + Vec3{draw(-size.x, size.x), 0, draw(-size.y, size.y)} / 2.0f;
      Vec2 flat(place.x, place.z);
      float inland = -shore->Distance(flat);
      if (inland < kind.inland.x || inland > kind.inland.y) continue;
      if (std::ranges::any_of(patches, [&](GroundPatch* patch) { return patch->Depth(flat) > -besidePatches; }))
        continue;
      Node* copy = Copy(scenery, place, TurnAbout(up, draw(0, 360)), node);
      copy->Get<Figure>()->SetModel(kind.figures[size_t(placed++) % kind.figures.size()]);
      copy->SetLocalScale(draw(smallest, largest));
    }
}

}  // namespace Varnholt
