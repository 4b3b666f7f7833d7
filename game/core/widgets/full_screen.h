#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Canvas;
}

namespace Varnholt {

/// Belongs to a screen that leaves nothing of what lies behind it to be seen: all of that is not drawn meanwhile.
class FullScreen : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

private:
  bool IsBehind(const Canvas* canvas) const;

  int behind = 50;  // the order of canvases that it covers lies below this
  FIELDS(FullScreen, behind)

  std::vector<Ref<Component>> hidden;
};

}  // namespace Varnholt
