#include "engine/graphics/parts.h"

#include "engine/graphics/batches.h"

namespace Engine {

Onlookers onlookers;

SeenBy Onlookers::WhoSees(const Bounds& bounds, Layer layer, bool castsShadow) const {
  SeenBy seenBy = 0;
  for (size_t i = 0; i < views.size(); ++i)
    if (views[i].layers.Has(layer) && views[i].Sees(bounds)) seenBy |= 1u << i;
  if (castsShadow && shadows && shadows->layers.Has(layer) && shadows->Sees(bounds)) seenBy |= byShadows;
  return seenBy;
}

Parts::Parts() = default;
Parts::~Parts() = default;

/// Sizes on the screen, as parts of its height, below which a shape needs less detail.
constexpr float detailSizes[] = {0.12f, 0.035f, 0.012f};

void Parts::ChooseDetail(const Bounds& bounds, SeenBy seenBy) {
  float share = 0;  // of the screen's height that one unit takes
  for (size_t i = 0; i < onlookers.views.size(); ++i)
    if (seenBy >> i & 1) share = std::max(share, onlookers.views[i].Share(bounds.Center(), 1));
  for (int i = 0; i < 3; ++i) {
    int step = i - onlookers.coarser;
    float size = step < 0 ? 1e9f : detailSizes[step] / std::max(share, 1e-6f);
    detailLimits[size_t(i)] = size * size * 3;  // the sum of three squared sides
  }
}

bool Parts::Begin(const Bounds& bounds, Layer layer, const Material* material, bool castsShadow) {
  SeenBy seenBy = onlookers.WhoSees(bounds, layer, castsShadow);
  if (!seenBy) return false;
  ChooseDetail(bounds, seenBy);
  for (size_t i = 0; i < used; ++i)
    if (batches[i]->seenBy == seenBy && batches[i]->material == material) {
      lists = batches[i]->lists.data();
      return true;
    }
  if (used == batches.size()) batches.push_back(std::make_unique<Batch>());
  Batch& batch = *batches[used++];
  batch.seenBy = seenBy, batch.material = material;
  for (auto& list : batch.lists) list.clear();
  lists = batch.lists.data();
  return true;
}

}  // namespace Engine
