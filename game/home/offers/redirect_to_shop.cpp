/*
 * Sends a tap on a resource counter to the shop, after stopping the tutorial's hand and logging
 * the tap.
 */
#include "game/home/offers/redirect_to_shop.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

static const char* ReportOf(TypePos counter) {
  switch (counter) {
    case TypePos::coin:
      return EventName::bc_coin_icon_home;
    case TypePos::wood:
      return EventName::bc_wood_icon_home;
    case TypePos::soul:
      return EventName::bc_soul_icon_home;
    default:
      return nullptr;
  }
}

void RedirectToShop::OnStart() { Get<Button>()->clicked.Add(this, &RedirectToShop::Redirect); }

void RedirectToShop::Redirect() {
  TutorialCanvas::StopShowHand();
  // The gem and Ticket counters have no event of their own: they get nullptr and go unlogged.
  if (const char* report = ReportOf(typePos)) CoreAnalytic::SafeLogEvent(false, report);
  const bool isWood = typePos == TypePos::wood;  // which lies among the free resources
  // Has to be set before ClickShop, so that the target is there when the shop opens. Wood leads to
  // DailySection, the other counters to Resource.
  GameEventManager::Instance()->shopTargetShow = isWood ? ShopTargetShow::DailySection : ShopTargetShow::Resource;
  HomeUI::Instance()->ClickShop();
}

}  // namespace Varnholt
