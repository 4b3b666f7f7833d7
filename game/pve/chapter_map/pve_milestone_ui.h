#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/pve/chapter_map/pve_point_ui.h"

namespace Varnholt {

class PVEUIManager;

/// A chapter on the map: its island, its name, and the route that leads there.
class PVEMilestoneUI : public Component {
public:
  /// `island` and `obstacle` are templates.
  void SetData(PVEUIManager& manager, int chapter, Node& island, bool isPass, const std::string& label, bool isFirst,
               Node& obstacle);
  /// It only holds the room beyond the last island.
  void SetEmpty();
  void SetReadyState(bool ready, bool eff);
  void SetRibbon(bool ready);
  /// Out of sight it costs nothing.
  void SetInSight(bool isInSight);
  /// Puts the ship where the route begins; no route leads to the first island, so there it lies at the dock.
  void Moor(Node& ship, bool isFirst);
  /// It sails from there, and opens the island.
  Routine IEMoveThroughPoints(Ref<Node> ship, float speed, bool isFirst);

  int Chapter() const { return chapter; }
  bool CanBeStarted() const { return !firstPass || isReplayable; }

private:
  void OnBtnInslandClick();
  void LayRoute();

  Ref<Node> icon, imgIsland, imgObstacle;  // the last two hold the pictures
  Ref<Node> lockObj, txtClearObj, swordVfx, targetScaleOnSelect;
  Ref<Panel> imgRibbon;
  Ref<PanelLook> sprRibbonNormal, sprRibbonActive;
  Ref<Label> txtName;
  Ref<Button> btnInsland;
  Ref<Node> line, shipParent;
  Ref<PVEPointUI> point;         // a template
  std::vector<Vec2> movePoints;  // from the dock of the island before to this one's
  bool isReverseShip = false;    // it faces left
  FIELDS(PVEMilestoneUI, icon, imgIsland, imgObstacle, lockObj, txtClearObj, swordVfx, targetScaleOnSelect, imgRibbon,
         sprRibbonNormal, sprRibbonActive, txtName, btnInsland, line, shipParent, point, movePoints, isReverseShip)

  Ref<PVEUIManager> pveUiManager;
  std::vector<Ref<PVEPointUI>> route;  // one for each of the points
  int chapter = 0;
  bool isPass = false;     // it may be chosen
  bool firstPass = false;  // it was won when the map opened
  bool isReplayable = false;
  Tween pulse;
};

}  // namespace Varnholt
