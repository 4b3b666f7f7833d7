#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

/// The squad's virtual leader has no health, and is none of them.
std::vector<Ref<BaseHeroController>> LivingHeroes();
/// 10,000 health points more, now and at most.
void Strengthen(BaseHeroController& hero);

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
