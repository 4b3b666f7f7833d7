#pragma once
#include "engine/reflection/static.h"
#include "game/home/offers/abstract_auto_show_popup.h"

namespace Varnholt {

/// The offer of an event pack. It never opens by itself; players come to it through its button.
class EventPackPopupShowingManager : public AbstractAutoShowPopup {
public:
  static inline Static<bool> isBackFromBattle, isLoseBattle;

protected:
  bool NeedToShow() override { return false; }
  void Show() override;
};

}  // namespace Varnholt
