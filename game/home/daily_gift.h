#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A few coins every day for those whose daily rewards are not open yet. Gone for today once it is taken.
class DailyGift : public Component {
public:
  void OnEnable() override;

private:
  void Claim();

  int coins = 100;
  FIELDS(DailyGift, coins)
  METHODS(DailyGift, Claim)
};

}  // namespace Varnholt
