/*
 * A home button for the starter pack, gone once that is bought.
 */
#pragma once
#include "game/home/offers/home_offer_button.h"

namespace Varnholt {

class StarterPackButton : public HomeOfferButton {
public:
  void OnStart() override;

private:
  FIELDS(StarterPackButton)
};

}  // namespace Varnholt
