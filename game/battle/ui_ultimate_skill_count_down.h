#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

/// One hero's ultimate: locked, cooling down or ready.
class UIUltimateSkillCountDown : public Component {
public:
  bool IsFree() const { return !node->ActiveSelf(); }
  void LoadData(BaseHeroController&) {}
  void UnlockUltimate(int) {}

private:
  FIELDS(UIUltimateSkillCountDown)
};

}  // namespace Varnholt
