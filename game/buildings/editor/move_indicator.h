#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Renderer;
}

namespace Varnholt {

/// Four arrows around a building that can be dragged.
class MoveIndicator : public Component {
public:
  /// `size` is in tiles.
  void SetFollow(const Ref<Node>& newTarget, float newSize);
  void Hide();

  void OnLate() override;

private:
  void Surround();

  Ref<Renderer> up, down, left, right;
  FIELDS(MoveIndicator, up, down, left, right)

  Ref<Node> target;
  float size = 0;  // metres from the middle to each arrow
};

}  // namespace Varnholt
