#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A dot of the ship's route.
class PVEPointUI : public Component {
public:
  void SetPassIcon() { Show(true); }
  void SetNotPassIcon() { Show(false); }

private:
  void Show(bool isPassed);

  Ref<Node> passIconObj, notPassIconObj;
  FIELDS(PVEPointUI, passIconObj, notPassIconObj)
};

}  // namespace Varnholt
