#pragma once
#include "engine/routines/task.h"
#include "game/battle/results/result_panel.h"

namespace Varnholt {

class BattleStatsController;

/// The victory of every kind of battle: moves the player on, pays, and names the most valuable hero.
class WinPanel : public ResultPanel {
public:
  /// -1 when there is none.
  int GetMvpId() const;

  /// A won chapter is kept and paid before the panel opens, so that nobody loses it who closes the game until then.
  void SettleChapter();
  bool IsChapterSettled() const { return settlement.IsDone(); }

  void OnEnable() override;

private:
  Task<> LoadData() override;
  void WinLocalRaid();
  Task<bool> WinChapter();
  Task<> LoadDataGameMode() override;
  Task<bool> WinDefence();
  Task<bool> WinTower();
  Task<bool> WinRush();
  void ShowStage(int number);
  Routine ShowRewards(Ref<Node> row);
  Routine ShowMVP();
  void PlayTileSound() const override;

  Ref<Node> winNormal, outline, renderHero, winGameMode;
  Ref<Label> txtChapter, txtStage, txtStageNumber;
  std::vector<Ref<Node>> mvpIcons_team3, mvpIcons_team2;  // in the order of the squad
  Ref<Node> mvpVFX;
  Ref<BattleStatsController> battleStatsController;
  FIELDS(WinPanel, winNormal, outline, renderHero, winGameMode, txtChapter, txtStage, txtStageNumber, mvpIcons_team3,
         mvpIcons_team2, mvpVFX, battleStatsController)

  bool hasOpened = false, isSettling = false;  // a battle pays once
  Task<bool> settlement;                       // false when there is nothing to show for it
};

}  // namespace Varnholt
