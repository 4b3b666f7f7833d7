#pragma once
#include "engine/routines/task.h"
#include "game/battle/results/result_panel.h"

namespace Varnholt {

class BattleStatsController;

/// The victory of every kind of battle: shows where it was won and what it has paid, and names the most valuable hero.
class WinPanel : public ResultPanel {
public:
  /// -1 when there is none.
  int GetMvpId() const;

  void OnEnable() override;

private:
  void HideBattle() override;
  Task<> LoadData() override;
  Task<> LoadDataGameMode() override;
  Routine ShowRewards(Ref<Node> row);
  Routine ShowMVP();
  void PlayTileSound() const override;

  Ref<Node> winNormal, outline, renderHero, winGameMode;
  Ref<Label> txtChapter, txtStage;
  std::vector<Ref<Node>> mvpIcons_team3, mvpIcons_team2;  // in the order of the squad
  Ref<Node> mvpVFX;
  Ref<BattleStatsController> battleStatsController;
  FIELDS(WinPanel, winNormal, outline, renderHero, winGameMode, txtChapter, txtStage, mvpIcons_team3, mvpIcons_team2,
         mvpVFX, battleStatsController)

  bool hasOpened = false;
};

}  // namespace Varnholt
