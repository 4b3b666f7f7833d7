/*
 * Fills the popup on each Show and hands it to PopIn on Hide. Every pack gets Hide as its
 * callback, so the popup can be closed from a pack as well as from the close button. The
 * AlphaGroup ties the two together: Hide turns input off, and Show has to turn it on again.
 */
#include "game/progression/battle_pass/popup_unlock_milestone.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/battle_pass/pack_unlock_ui.h"

namespace Varnholt {

void PopupUnlockMilestone::OnStart() {
  btnClose->clicked.Add(this, &PopupUnlockMilestone::Hide);
  btnPurchase->clicked.Add(this, [] {
    CoreAnalytic::SafeLogEvent(false, EventName::battle_pass_level_unlocked,
                               {{EventParam::option_selected, "pack_all_levels"}});
  });
}

void PopupUnlockMilestone::Show() {
  node->SetActive(true);
  Get<AlphaGroup>()->interactable = true;
  for (const Ref<PackUnlockUI>& pack : {pack1Level, pack5Level, pack10Level})
    pack->SetData({this, &PopupUnlockMilestone::Hide});
  const int remaining = BattlePassManager::instance->LevelsLeft();
  // With no level left there is nothing to unlock at once, so the whole board goes.
  boardUnlockAll->SetActive(remaining > 0);
  txtRemaining->SetText(Localized("PASS_LEVELS_REMAINING", {remaining}));
  txtTotalNumLevel->SetText("+" + std::to_string(BattlePassManager::instance->GetNumMilestone()));
}

void PopupUnlockMilestone::Hide() {
  Get<AlphaGroup>()->interactable = false;  // or a second tap would buy once more
  PopIn::Hide(*node);
}

}  // namespace Varnholt
