/*
 * Opens the blacksmith on one of two tabs and closes him again. Both public ways in end in
 * `ShowTab`, which sets the tabs and their buttons together, so that exactly one is on. Closing
 * hides the node and keeps the tabs as they were.
 */
#include "game/gear/blacksmith/popup_blacksmith.h"

#include "engine/ui/controls/control.h"
#include "game/core/widgets/buttons/btn_on_off_status.h"
#include "game/gear/blacksmith/show_merge_gear.h"
#include "game/gear/blacksmith/show_scrap_gear.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/home/bag/bag_ui.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void PopupBlacksmith::OnStart() {
  btnBack->clicked.Add(this, &PopupBlacksmith::OnClickBackButton);
  btnHome->clicked.Add(this, &PopupBlacksmith::OnClickHomeButton);
  btnMergeGear->button->clicked.Add(this, [this] { ShowMergeGear(); });
  // The lambda settles which of the two `ShowScrapGear` is meant.
  btnScrapGear->button->clicked.Add(this, [this] { ShowScrapGear(); });
}

void PopupBlacksmith::ShowMergeGear() { ShowTab(true); }
void PopupBlacksmith::ShowScrapGear() { ShowTab(false); }

void PopupBlacksmith::ShowScrapGear(const std::shared_ptr<GearData>& data) {
  ShowScrapGear();
  // Picks the gear as a tap in the list would, once its tab is showing.
  showScrapGear->OnClickScrollViewGearItem(data);
}

void PopupBlacksmith::ShowTab(bool isMerging) {
  showMergeGear->node->SetActive(isMerging);
  showScrapGear->node->SetActive(!isMerging);
  btnMergeGear->OnUpdateStatus(isMerging);
  btnScrapGear->OnUpdateStatus(!isMerging);
  node->SetActive(true);
}

void PopupBlacksmith::OnClickBackButton() { node->SetActive(false); }

void PopupBlacksmith::OnClickHomeButton() {
  OnClickBackButton();
  // Hero details and home may not exist at this moment, so both are looked for before they are
  // used.
  if (HeroManagementUI::instance) HeroManagementUI::instance->HideHeroDetailUI();
  if (HomeUI::Exists()) HomeUI::Instance()->ShowBattlePanel();
  BagUI::CloseIfThere();
}

}  // namespace Varnholt
