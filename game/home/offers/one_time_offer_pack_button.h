#pragma once
#include "game/home/offers/home_offer_button.h"

namespace Varnholt {

/// Follows the button of the starter pack, once that is bought.
class OneTimeOfferPackButton : public HomeOfferButton {
public:
  void CheckShowBtn();

  void OnStart() override;

private:
  FIELDS(OneTimeOfferPackButton)
};

}  // namespace Varnholt
