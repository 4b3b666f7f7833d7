/*
 * Fills the detail view of one relic and opens it, and closes it through its PopIn.
 */
#include "game/roguelike/relics/card_detail_panel.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/analytics/core_analytic.h"
#include "game/roguelike/relics/base_relic_card.h"
#include "game/roguelike/relics/relic_card_ui.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

void CardDetailPanel::OnStart() {
  btnClose->clicked.Add(this, [this] { Get<PopIn>()->Close(); });
}

void CardDetailPanel::SHowCardDetails(const RelicUnlockedData& data) {
  cardUI->SetData(data);
  // The id must belong to a known relic, as the result is used unchecked. GetDescription is
  // virtual, so a relic can put the figure of its level into the text.
  txtCardDescription->SetText(RelicDatabase::Instance()->GetCardConfig(data.id)->GetDescription());
  node->SetActive(true);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_31);
}

}  // namespace Varnholt
