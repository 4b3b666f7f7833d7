#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Objects that are there only while developer mode is on.
class DebugUI : public Component {
public:
  void OnFrame() override;

private:
  std::vector<Ref<Node>> debugUIs;
  FIELDS(DebugUI, debugUIs)
};

}  // namespace Varnholt
