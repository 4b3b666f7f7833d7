/// Where bodies are, roughly: finds those near a place without looking at the others.
#pragma once
#include "engine/scenes/labels.h"

namespace Engine {

/// Each layer has a few grids, and each body lies in one cell of the finest whose cells are as large as the body. The
/// grids repeat themselves, so the world has no edge; what lies a whole grid away only costs a look.
class BodyGrid {
public:
  /// Adds it, or moves it.
  void Put(uint32_t body, const Bounds& bounds, Layer layer);
  void Remove(uint32_t body);

  /// Each body on these layers whose bounds overlap the area, once, in no order. `visit` must not change the grid.
  template <class Visit>
  void Near(const Bounds& area, LayerMask layers, Visit&& visit) const {
    Reach reach{{area.max.x, area.max.z, -area.min.x, -area.min.z}, area.min.y, area.max.y};
    for (const auto& grid : grids) {
      if (grid->bodies == 0 || !layers.Has(grid->layer)) continue;
      Span columns = grid->Cells(area.min.x, area.max.x), rows = grid->Cells(area.min.z, area.max.z);
      for (int z = rows.from; z <= rows.to; ++z)
        for (int x = columns.from; x <= columns.to; ++x) VisitCell(grid->At(x, z), reach, visit);
    }
  }

private:
  static constexpr int width = 32;  // cells along one side of a grid
  static constexpr uint32_t roomInBlock = 8;
  static constexpr uint32_t none = UINT32_MAX;

  /// Four numbers that are compared at once: which of them tells two bodies apart can't be foreseen.
  using Four = float __attribute__((vector_size(16)));
  struct Entry {
    Four sides;  // least x and z, greatest x and z with the sign turned
    float low, high;
    uint32_t body;
  };
  struct Reach {
    Four sides;  // what the sides of an entry must not exceed
    float low, high;
    bool Has(const Entry& entry) const {
      return __builtin_reduce_and(entry.sides <= sides) && entry.low <= high && entry.high >= low;
    }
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
  struct Grid {
    Layer layer;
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
    Grid* grid = nullptr;
    Cell* cell = nullptr;
    uint32_t block = none, slot = 0;
  };

  template <class Visit>
  void VisitCell(const Cell& cell, const Reach& reach, Visit& visit) const {
    uint32_t count = (cell.count - 1) % roomInBlock + 1;
    for (uint32_t at = cell.first; at != none; at = blocks[at].next, count = roomInBlock)
      for (uint32_t i = 0; i < count; ++i) {
        const Entry& entry = blocks[at].entries[i];
        if (reach.Has(entry)) visit(entry.body);
      }
  }
  Grid& GridFor(const Bounds& bounds, Layer layer);
  uint32_t NewBlock();

  std::vector<std::unique_ptr<Grid>> grids;
  std::vector<Block> blocks;
  uint32_t freeBlock = none;
  std::vector<Place> places;  // by body
};

}  // namespace Engine
