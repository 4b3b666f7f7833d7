/*
 * Turns a number of trophies into a level, a bar and a text of what is gone and what is needed.
 * While enabled it redraws at each trophy event, and once on being enabled, since it hears no
 * event before that. SetProgress can also be called directly, but the manager must exist by then.
 */
#include "game/progression/battle_pass/battle_pass_progress_ui.h"

#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/progression/battle_pass/battle_pass_manager.h"

namespace Varnholt {

void BattlePassProgressUI::OnEnable() {
  EventDispatcher::RegisterListener(EventID::UpdateBattlePassTrophy, this, &BattlePassProgressUI::ShowTrophies);
  ShowTrophies();
}

void BattlePassProgressUI::OnDisable() {
  EventDispatcher::RemoveListener(EventID::UpdateBattlePassTrophy, this, &BattlePassProgressUI::ShowTrophies);
}

void BattlePassProgressUI::ShowTrophies() {
  if (!BattlePassManager::instance) return;
  if (txtSeason) txtSeason->SetText(BattlePassManager::instance->GetSeasonName());
  SetProgress(BattlePassManager::GetTrophy());
}

void BattlePassProgressUI::SetProgress(int trophy) {
  const BattlePassManager& pass = *BattlePassManager::instance;
  const int reached = pass.GetCurrentMilestoneIndex(trophy);
  // With levels at 0, 100 and 250 trophies, 130 gives reached 1 and goal 2, so the bar shows
  // 30/150. At 300 the goal is still 2, and gone is cut to 150/150.
  const int goal = std::min(reached + 1, pass.GetNumMilestone() - 1);  // the last level stays full
  int gone = 0, way = 0;
  if (reached >= 0) {
    const int begin = goal > 0 ? pass.GetMilestoneData(goal - 1).amountTrophy : 0;
    way = pass.GetMilestoneData(goal).amountTrophy - begin;
    gone = std::min(trophy - begin, way);
  }
  txtLevel->SetText(std::to_string(std::max(goal, 0) + 1));
  // No way to go means an empty bar below the first level, but a full one when a single level at 0
  // trophies is reached.
  imgProgress->SetValue(way > 0 ? float(gone) / float(way) : reached >= 0);
  if (txtProgress) txtProgress->SetText(way > 0 ? Format("{0}/{1}", {gone, way}) : "");
}

void BattlePassProgressUI::CheckStats() {
  const bool isOpen = ServiceContainer::instance->IsFeatureUnlock("BattlePass");
  for (const Ref<Node>& decoration : listVfx) decoration->SetActive(isOpen);
  // Where there is no locked node, txtStageLocked is not needed either.
  if (!locked) return;
  locked->SetActive(!isOpen);
  txtStageLocked->SetText(
      Localized("HEROES_SLOT_LOCKED", {Qov::RemoteConfigSDK::Values().levelRpgUnlockBattlePass + 1}));
}

}  // namespace Varnholt
