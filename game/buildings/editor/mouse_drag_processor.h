#pragma once
#include "engine/objects/object.h"
#include "game/core/names.h"

namespace Varnholt {

/// True when it has taken the drag.
using MouseDragHandler = std::function<bool(Vec2)>;

/// Offers a drag to its handlers in turn, until one takes it.
class MouseDragProcessor {
public:
  void Add(const Object* owner, MouseDragHandler handler) { OnMouseDrag.emplace_back(owner, std::move(handler)); }
  void Remove(const Object* owner) {
    std::erase_if(OnMouseDrag, [&](const auto& one) { return one.first == owner; });
  }
  void Invoke(Vec2 offset) const {
    for (const auto& [owner, handler] : std::vector(OnMouseDrag))  // a handler may leave
      if (owner && handler(offset)) return;
  }

private:
  std::vector<std::pair<Ref<const Object>, MouseDragHandler>> OnMouseDrag;
};

}  // namespace Varnholt
