#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// The way to the battle pass, where its points fly. It shows no level before the pass has its screen.
class BattlePassProgressUI : public Component {
public:
  void SetProgress(int) {}
  void CheckStats() {}

private:
  FIELDS(BattlePassProgressUI)
};

}  // namespace Varnholt
