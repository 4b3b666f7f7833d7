#pragma once
#include "engine/reflection/static.h"
#include "game/core/names.h"

namespace Varnholt {

/// What the offer of an event pack on the home screen knows of the last battle.
class EventPackPopupShowingManager {
public:
  static inline Static<bool> isBackFromBattle, isLoseBattle;
};

}  // namespace Varnholt
