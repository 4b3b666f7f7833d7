#pragma once
#include "game/devtools/sandbox/base_tab_panel.h"

namespace Varnholt {

/// The tabs of the panel from which things are spawned.
class SelectObjectTabController : public BaseTabPanel {
public:
  void ShowEnemy();
  void ShowBuilding();
  void ShowHero();
  void HideAll();

  void OnStart() override;

private:
  void ShowOnly(Node& panel);

  Ref<Node> enemyPanel, heroPanel, buildingPanel;
  Ref<Button> tabHeroBtn, tabEnemyBtn, tabBuildingBtn;
  FIELDS(SelectObjectTabController, enemyPanel, heroPanel, buildingPanel, tabHeroBtn, tabEnemyBtn, tabBuildingBtn)
};

}  // namespace Varnholt
