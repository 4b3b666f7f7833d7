#pragma once
#include "game/home/offers/home_iap_pack_handler.h"

namespace Varnholt {

/// An offer that is made once, to whoever could use some help.
class LimitOfferPackHandler : public HomeIAPPackHandler {
protected:
  void ShowPack() override;
  void OnBuySuccess() override;

private:
  std::string fakePriceProduct;  // lends its price, to be crossed out
  Ref<Label> txtPriceIap2;
  FIELDS(LimitOfferPackHandler, fakePriceProduct, txtPriceIap2)
};

}  // namespace Varnholt
