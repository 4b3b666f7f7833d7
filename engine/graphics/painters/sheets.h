/// Things that others show through: they are drawn after all solid ones, in one order, whoever draws them.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class SheetPainter {
public:
  virtual ~SheetPainter() = default;
  virtual void DrawSheet(size_t index) = 0;
};

struct Sheet {
  int order;       // what has the lower one lies below
  float distance;  // from the eye; of equal order the farthest comes first
  SheetPainter* painter;
  size_t index;

  bool operator<(const Sheet& other) const {
    return order != other.order ? order < other.order : distance > other.distance;
  }
};

}  // namespace Engine
