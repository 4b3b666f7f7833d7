/*
 * A home button for the current event's pack, gone once that is bought.
 */
#pragma once
#include "game/home/offers/home_offer_button.h"

namespace Varnholt {

class EventPackButton : public HomeOfferButton {
public:
  void CheckShowBtn();

  void OnStart() override;

private:
  FIELDS(EventPackButton)
};

}  // namespace Varnholt
