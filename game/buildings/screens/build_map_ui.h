#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// The buttons of the island's editor.
class BuildMapUI : public FastSingleton<BuildMapUI> {
public:
  void ToggleButtonGroup(bool isShown) { buttonGroup->SetActive(isShown); }
  void RefreshCurrentTab() {}

private:
  Ref<Node> buttonGroup;
  FIELDS(BuildMapUI, buttonGroup)
};

}  // namespace Varnholt
