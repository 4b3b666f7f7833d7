#pragma once
#include "game/battle/results/result_panel.h"

namespace Varnholt {

/// The defeat of every kind of battle: shows what was won on the way, and offers another try, stronger heroes, or the
/// chapter before, which pays in full again.
class LoseFunction : public ResultPanel {
public:
  /// In the same mode, at the price of that mode.
  void OnTryAgain(bool completed);
  void Replay() { OnTryAgain(true); }
  void ReplayPve();
  void PlayEarlierChapter();
  void ReplayDefender();
  void ReplayTower();
  void LeveUpHeroes();
  /// Against the opponent that has just been found.
  void StartRevengeBattle();

  void OnWake() override;
  void OnEnable() override;

private:
  Task<> LoadData() override;
  Task<> LoadDataGameMode() override;
  void PlayTileSound() const override;
  void EnterChapter(int chapter);
  void ReplayForTicket(CurrencyType ticket, const char* location, const char* event);
  void SeekRevenge();

  Ref<Button> btnTryAgain, btnLeveUpHeroes, btnEarlier;
  Ref<Label> txtStamina, txtEarlier, txtEarlierStamina;
  Ref<Node> wonChapters, contentLoseNormal, contentLoseGameMode, rewardGameMode;
  Ref<Label> txtStage;
  FIELDS(LoseFunction, btnTryAgain, btnLeveUpHeroes, btnEarlier, txtStamina, txtEarlier, txtEarlierStamina, wonChapters,
         contentLoseNormal, contentLoseGameMode, rewardGameMode, txtStage)
  METHODS(LoseFunction, OnTryAgain, Replay, ReplayPve, ReplayDefender, ReplayTower, LeveUpHeroes)

  bool hasOpened = false;
  int price = 0;  // of another try, as the button says
};

}  // namespace Varnholt
