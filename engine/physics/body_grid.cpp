#include "engine/physics/body_grid.h"

namespace Engine {

BodyGrid::BodyGrid() {
  float size = 4;  // a few figures wide
  for (Level& level : levels) level.size = size, size *= 4;
  levels.back().size = std::numeric_limits<float>::max();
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
  Vec3 size = bounds.Size(), center = bounds.Center();
  float widest = std::max(size.x, size.z);
  Level* level = &levels[0];
  while (level != &levels.back() && !(widest <= level->size)) ++level;
  auto along = [&](float place) { return Level::Wrapped(std::floor(place / level->size)); };
  Cell* cell = &level->cells[along(center.z) * width + along(center.x)];

  Place& place = places[body];
  if (place.cell != cell) {
    if (place.cell) Remove(body);
    uint32_t slot = cell->count++ % roomInBlock;
    if (slot == 0) {
      uint32_t block = NewBlock();
      blocks[block].next = std::exchange(cell->first, block);
    }
    place = {cell, level, cell->first, slot};
    ++level->bodies;
  }
  blocks[place.block].entries[place.slot] = {bounds, 1u << layer.Number(), body};
}

void BodyGrid::Remove(uint32_t body) {
  Place place = std::exchange(places[body], {});
  --place.level->bodies;
  uint32_t last = --place.cell->count % roomInBlock;
  Block& first = blocks[place.cell->first];
  if (place.block != place.cell->first || place.slot != last) {  // the last one moves into the gap
    Entry moved = first.entries[last];
    blocks[place.block].entries[place.slot] = moved;
    places[moved.body].block = place.block;
    places[moved.body].slot = place.slot;
  }
  if (last > 0) return;
  uint32_t empty = std::exchange(place.cell->first, first.next);
  first.next = std::exchange(freeBlock, empty);
}

}  // namespace Engine
