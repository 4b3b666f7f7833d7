#pragma once
#include "engine/ui/graphic.h"
#include "game/core/names.h"

namespace Varnholt {

/// Darkens what lies behind a popup as far as its window has grown.
class PopupShade : public Component {
public:
  void OnEnable() override { OnLate(); }
  void OnLate() override;

private:
  Ref<Graphic> backGround;
  Ref<Node> window;
  FIELDS(PopupShade, backGround, window)
};

}  // namespace Varnholt
