/*
 * Switches between the enemy, building and hero panels, with a tab button for each. The three ways
 * in all pass through ShowOnly, so opening one closes the others.
 */
#include "game/devtools/sandbox/select_object_tab_controller.h"

#include "engine/ui/controls/control.h"

namespace Varnholt {

void SelectObjectTabController::OnStart() {
  BaseTabPanel::OnStart();
  tabHeroBtn->clicked.Add(this, &SelectObjectTabController::ShowHero);
  tabBuildingBtn->clicked.Add(this, &SelectObjectTabController::ShowBuilding);
  tabEnemyBtn->clicked.Add(this, &SelectObjectTabController::ShowEnemy);
}

void SelectObjectTabController::ShowEnemy() { ShowOnly(*enemyPanel); }
void SelectObjectTabController::ShowBuilding() { ShowOnly(*buildingPanel); }
void SelectObjectTabController::ShowHero() { ShowOnly(*heroPanel); }

void SelectObjectTabController::ShowOnly(Node& panel) {
  // Hiding must come first, or it would also close the panel just asked for.
  HideAll();
  panel.SetActive(true);
}

void SelectObjectTabController::HideAll() {
  // A further panel must be added to this list too, or it would stay open beside the next one.
  for (const Ref<Node>& panel : {enemyPanel, buildingPanel, heroPanel}) panel->SetActive(false);
}

}  // namespace Varnholt
