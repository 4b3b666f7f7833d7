/*
 * Plays the collapse of a building with a copy of its model and leaves the heap.
 */
#include "game/buildings/rubble.h"

#include "engine/tweens/tween.h"

namespace Varnholt {

constexpr float collapseSeconds = 0.6f, collapseLean = 14;  // degrees

void Rubble::Show(const Figure* building, const Ref<FigureModel>& ownHeap) {
  if (ownHeap) heap->SetModel(ownHeap);
  if (!building || !building->Model()) return;
  const Node& stood = *building->node;
  Node& falls = *likeness->node;
  likeness->SetModel(const_cast<FigureModel*>(building->Model()));
  falls.SetPlace(stood.Position(), stood.Rotation());
  falls.SetLocalScale(stood.Scale());
  falls.SetActive(true);
  // It sinks by its whole height, 6 m for a building 6 m high, and gathers speed while the lean
  // slows down.
  Tween::Move(&falls, stood.Position() - up * building->WorldBounds().Size().y, collapseSeconds).With(Ease::InQuad);
  Tween::Turn(&falls, forward, collapseLean, collapseSeconds).With(Ease::OutQuad);
  After("EndCollapse", collapseSeconds);
}

}  // namespace Varnholt
