#pragma once
#include "game/home/offers/home_iap_pack_handler.h"

namespace Varnholt {

/// The pack of the event that is on.
class EventPackHandler : public HomeIAPPackHandler {
protected:
  void ShowPack() override;
  void OnBuySuccess() override;

private:
  FIELDS(EventPackHandler)
};

}  // namespace Varnholt
