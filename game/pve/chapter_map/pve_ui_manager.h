#pragma once
#include "engine/graphics/camera.h"
#include "engine/ui/controls/scroll_view.h"
#include "game/pve/chapter_map/pve_milestone_ui.h"

namespace Varnholt {

class ChartIslands;

/// The chapter map, over the home screen: a sea with an island for each chapter. The ship sails to the newest one, and
/// from the chosen one a run starts, by a tap or, when the home screen asks for that, by itself.
class PVEUIManager : public Component {
public:
  // For the islands.
  /// Not while the ship sails.
  void SetMilestoneFocus(PVEMilestoneUI& stone);
  void SetShipCompleteMovement() { _shipCompleteMovement = true; }
  bool StartsByItself() const { return startsByItself; }

  void OnStart() override;
  void OnDestroy() override;

private:
  void LoadData();
  PVEMilestoneUI& GetMilestoneUI(Ref<Node>& pattern, int& patternCount);
  Routine IESetUp(Ref<PVEMilestoneUI> stone, bool isFirst);
  Routine Sail(Ref<PVEMilestoneUI> stone, bool isFirst);
  void CheckShowTut();
  void ScrollMap(const Node& island);
  void ShowWhatIsInSight();
  void Choose(const PVEMilestoneUI& stone);
  void SetupBtnStart(const PVEMilestoneUI& stone);
  void ShowButtons(bool areShown);

  void OnClickStartButton();
  void AutoStartBattle();
  void StartChapter();
  void LoadBattleScene();
  void OnClickCloseButton();

  Ref<Button> btnClose, btnStart;
  Ref<Label> txtStage, txtPrice;
  Ref<ScrollView> scrollRect;
  Ref<Node> background, ship;
  float shipSpeed = 450;  // units a second
  // Templates.
  Ref<Node> patternTemplate;  // a stretch of sea with places for islands
  Ref<ChartIslands> islands;
  std::vector<Ref<Node>> obstacleSprites;  // what swims between them
  FIELDS(PVEUIManager, btnClose, btnStart, txtStage, txtPrice, scrollRect, background, ship, shipSpeed, patternTemplate,
         islands, obstacleSprites)
  METHODS(PVEUIManager, AutoStartBattle)

  std::vector<Ref<PVEMilestoneUI>> _milestones;
  Ref<Camera> coveredCamera;
  int _currentChapter = 0;
  int price = 0;  // of a run, as the button says
  bool _isLoading = false, _shipCompleteMovement = false;
  bool startsByItself = false;
};

}  // namespace Varnholt
