#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Leads to the one offer that is made once. Hidden while the shop has none.
class OneTimeOfferPackButton : public Component {
public:
  void CheckShowBtn() { node->SetActive(false); }

  void OnStart() override { CheckShowBtn(); }

private:
  FIELDS(OneTimeOfferPackButton)
};

}  // namespace Varnholt
