#pragma once
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

class BaseHeroController;

/// Reports what happens in a battle; sits beside its controller.
class BattleEventLogging : public Component {
public:
  void LogCharacterDiedEvent(const BaseHeroController& hero, int numHeroLeft) const;
  void LogUltimateCastEvent(int currHeroShowingIndex) const;

private:
  /// What tells one battle from another.
  CoreAnalytic::Parameters BattleParams() const;
  FIELDS(BattleEventLogging)
};

}  // namespace Varnholt
