#pragma once
#include "game/home/offers/home_iap_pack_handler.h"

namespace Varnholt {

/// What newcomers are offered, until they have bought something.
class StarterPackHandler : public HomeIAPPackHandler {
protected:
  void ShowPack() override;
  bool EndsStarterOffer() const override { return true; }
  void OnBuySuccess() override;

private:
  FIELDS(StarterPackHandler)
};

}  // namespace Varnholt
