#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keys that make all heroes strong (R), leave them one health point (E), or fell them (W).
class BattleDebug : public Component {
public:
  static void Fast();
  static void Suicide();
  static void To1Hp();

  void OnFrame() override;

private:
  bool enableDebug = false;
  FIELDS(BattleDebug, enableDebug)
};

}  // namespace Varnholt
