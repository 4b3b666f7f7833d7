/*
 * Sorts bodies into cells by layer, width and center. Each cell has a chain of blocks of which
 * only the first may be partly filled; Put adds there, and Remove fills a gap with the last entry
 * of that block. `places` must match where each entry lies, since both methods find a body through
 * it.
 */
#include "engine/physics/body_grid.h"

namespace Engine {

BodyGrid::Grid& BodyGrid::GridFor(const Bounds& bounds, Layer layer) {
  constexpr float finest = 4, coarser = 4, coarsest = 1024;
  Vec3 extent = bounds.Size();
  // Height plays no part. Cell sizes go 4, 16, 64 and so on, so a body 20 wide goes to 64.
  float size = finest, widest = std::max(extent.x, extent.z);
  while (size < coarsest && !(widest <= size)) size *= coarser;
  if (!(widest <= size)) size = std::numeric_limits<float>::max();
  for (auto& grid : grids)
    if (grid->layer == layer && grid->size == size) return *grid;
  grids.push_back(std::make_unique<Grid>(Grid{layer, size, 0, {}}));
  return *grids.back();
}

uint32_t BodyGrid::NewBlock() {
  if (freeBlock == none) {
    blocks.emplace_back();
    return uint32_t(blocks.size() - 1);
  }
  return std::exchange(freeBlock, blocks[freeBlock].next);
}

void BodyGrid::Put(uint32_t body, const Bounds& bounds, Layer layer) {
  if (body >= places.size()) places.resize(body + 1);
  Grid& grid = GridFor(bounds, layer);
  Vec3 center = bounds.Center();
  auto along = [&](float place) { return Grid::Wrapped(std::floor(place / grid.size)); };
  Cell* cell = &grid.cells[along(center.z) * width + along(center.x)];

  Place& place = places[body];
  if (place.cell != cell) {
    if (place.cell) Remove(body);
    // Slot 0 means that the first block is full or that there is none, so a new one goes in front.
    uint32_t slot = cell->count++ % roomInBlock;
    if (slot == 0) {
      uint32_t block = NewBlock();
      blocks[block].next = std::exchange(cell->first, block);
    }
    place = {&grid, cell, cell->first, slot};
    ++grid.bodies;
  }
  blocks[place.block].entries[place.slot] = {
      {bounds.min.x, bounds.min.z, -bounds.max.x, -bounds.max.z}, bounds.min.y, bounds.max.y, body};
}

void BodyGrid::Remove(uint32_t body) {
  // Only for a body that is in the grid, as its place is used at once.
  Place place = std::exchange(places[body], {});
  --place.grid->bodies;
  uint32_t last = --place.cell->count % roomInBlock;
  Block& first = blocks[place.cell->first];
  if (place.block != place.cell->first || place.slot != last) {  // the last one moves into the gap
    Entry moved = first.entries[last];
    blocks[place.block].entries[place.slot] = moved;
    places[moved.body].block = place.block;
    places[moved.body].slot = place.slot;
  }
  // At 0 the first block has just lost its only entry, so it goes to the free list.
  if (last > 0) return;
  uint32_t empty = std::exchange(place.cell->first, first.next);
  first.next = std::exchange(freeBlock, empty);
}

}  // namespace Engine
