#pragma once
#include "game/battle/offer/card_face.h"

namespace Varnholt {

/// The card that the lucky wheel has paid: only to be looked at.
class BattleCardRewardLuckyWheelUI : public CardFace {
  FIELDS(BattleCardRewardLuckyWheelUI)
};

}  // namespace Varnholt
