#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

enum class EventID : int;

/// Leads to an offer over the home screen, as long as that can be bought.
class HomeOfferButton : public Component {
protected:
  /// A tap opens the offer's scene; once `bought` is told the button goes.
  void LeadTo(const char* scene, EventID bought);

private:
  void Hide() { node->SetActive(false); }
  FIELDS(HomeOfferButton)
};

}  // namespace Varnholt
