#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// What hums on its object holds its breath while the game stands.
class SilentInPause : public Component {
public:
  void OnEnable() override { isSilent = false; }
  void OnFrame() override;

private:
  FIELDS(SilentInPause)

  bool isSilent = false;
};

}  // namespace Varnholt
