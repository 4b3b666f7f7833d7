#pragma once
#include "engine/ui/controls/scroll_view.h"
#include "game/core/names.h"

namespace Varnholt {

/// Moves only when the game moves it.
class NoDragScrollRect : public ScrollView {
public:
  bool TakesDrag(Vec2) const override { return false; }
  void OnDragBegin(const Pointer&) override {}
  void OnDrag(const Pointer&) override {}
  void OnDragEnd(const Pointer&) override {}

private:
  FIELDS(NoDragScrollRect)
};

}  // namespace Varnholt
