/// Where bodies are, roughly: finds those near a place without looking at the others.
#pragma once
#include "engine/scenes/labels.h"

namespace Engine {

/// Each body lies in one cell of one of several grids, the finest whose cells are as large as the body. The grids
/// repeat themselves, so the world has no edge; what lies a whole grid away only costs a look.
class BodyGrid {
public:
  BodyGrid();
  BodyGrid(const BodyGrid&) = delete;

  /// Adds it, or moves it.
  void Put(uint32_t body, const Bounds& bounds, Layer layer);
  void Remove(uint32_t body);
  const Bounds& BoundsOf(uint32_t body) const { return EntryOf(body).bounds; }

  /// Each body on these layers whose bounds overlap the area, once, in no order. `visit` must not change the grid.
  template <class Visit>
  void Near(const Bounds& area, LayerMask layers, Visit&& visit) const {
    for (const Level& level : levels) {
      if (level.bodies == 0) continue;
      Span columns = level.Cells(area.min.x, area.max.x), rows = level.Cells(area.min.z, area.max.z);
      for (int z = rows.from; z <= rows.to; ++z)
        for (int x = columns.from; x <= columns.to; ++x) VisitCell(level.At(x, z), area, layers, visit);
    }
  }

private:
  static constexpr int width = 32;  // cells along one side of a grid
  static constexpr uint32_t roomInBlock = 8;
  static constexpr uint32_t none = UINT32_MAX;

  struct Entry {
    Bounds bounds;
    uint32_t layer, body;
  };
  /// Some of the bodies of one cell. Blocks go from cell to cell, so that nothing is allocated when bodies wander.
  struct Block {
    std::array<Entry, roomInBlock> entries;
    uint32_t next = none;
  };
  struct Cell {
    uint32_t first = none;  // the only block with room
    uint32_t count = 0;
  };
  struct Span {
    int from, to;
  };
  struct Level {
    float size;  // of a cell
    uint32_t bodies = 0;
    std::array<Cell, width * width> cells;

    /// Bodies reach over the edge of their cell by half its size at most.
    Span Cells(float from, float to) const {
      float low = std::floor(from / size - 0.5f), high = std::floor(to / size + 0.5f);
      if (!(high - low < width)) return {0, width - 1};
      return {Wrapped(low), Wrapped(low) + int(high - low)};
    }
    static int Wrapped(float cell) { return std::abs(cell) < 1e9f ? int(cell) & (width - 1) : 0; }
    const Cell& At(int x, int z) const { return cells[(z & (width - 1)) * width + (x & (width - 1))]; }
  };
  struct Place {
    Cell* cell = nullptr;
    Level* level = nullptr;
    uint32_t block = none, slot = 0;
  };

  template <class Visit>
  void VisitCell(const Cell& cell, const Bounds& area, LayerMask layers, Visit& visit) const {
    uint32_t count = cell.count == 0 ? 0 : (cell.count - 1) % roomInBlock + 1;
    for (uint32_t at = cell.first; at != none; at = blocks[at].next, count = roomInBlock)
      for (uint32_t i = 0; i < count; ++i) {
        const Entry& entry = blocks[at].entries[i];
        if (layers.bits & entry.layer && entry.bounds.Overlaps(area)) visit(entry.body);
      }
  }
  const Entry& EntryOf(uint32_t body) const { return blocks[places[body].block].entries[places[body].slot]; }
  uint32_t NewBlock();

  std::array<Level, 5> levels;
  std::vector<Block> blocks;
  uint32_t freeBlock = none;
  std::vector<Place> places;  // by body
};

}  // namespace Engine
