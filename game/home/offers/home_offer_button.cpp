/*
 * Ties an offer button to the scene it opens and to the event that hides it.
 */
#include "game/home/offers/home_offer_button.h"

#include "engine/ui/controls/control.h"
#include "game/core/events/event_dispatcher.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void HomeOfferButton::LeadTo(const char* scene, EventID bought) {
  EventDispatcher::RegisterListener(bought, this, &HomeOfferButton::Hide);
  // The lambda keeps only the pointer, so the text of `scene` must live as long as the button.
  Get<Button>()->clicked.Add(this, [scene] { HomeUI::Open(scene); });
}

}  // namespace Varnholt
