#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/profile/battle_records.h"

namespace Engine {
class AlphaGroup;
class Bar;
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class ItemRewardBattle;
class NotificationController;

/// What victory and defeat share: they show what the battle has brought, which is settled by then
/// (`battle_settlement.h`). Only what the backend owes is waited for.
class ResultPanel : public Component {
public:
  /// Only one way out is taken, or paid for.
  void Leave(const std::function<void()>& way);

protected:
  /// Crystal defence, boss tower and the rushes have a layout of their own.
  static bool IsGameMode();
  /// Which stage that was, as its mode counts them: "Floor 3" in the tower.
  static std::string NameOfStage(int number);
  /// Fades in, counts the opening for reports, and shows the pay; the way home opens also when that fails.
  Task<> Open(const char* event, const char* counter);
  virtual Task<> LoadData() = 0;
  virtual Task<> LoadDataGameMode() = 0;
  void ShowButtons();
  /// Once the panel lies over it.
  virtual void HideBattle();

  /// Until the backend has answered, or the player leaves that for later. False when there is nothing to go on with.
  Task<bool> AwaitPay();
  /// One after the other, under `row`.
  Routine InitRewardUIs(Ref<Node> row);
  virtual void PlayTileSound() const = 0;
  Routine IERunProgressBar();

  void OnException();

  Ref<AlphaGroup> content;
  float time = 0.2f;  // seconds in which it fades in
  Ref<Button> btnHome;
  Ref<ItemRewardBattle> itemRewardPrefab;
  Ref<Node> parentListRw, parentListRwGameMode;  // each the content of a scroll view
  float mostListHeight = 460;                    // of such a view, together with the row of buildings
  Ref<Node> buildingRow;                         // only in battles with buildings
  Ref<Bar> imgPercent;
  Ref<Label> txtAmountBuilding;
  float timeProgressBar = 1;  // seconds
  FIELDS(ResultPanel, content, time, btnHome, itemRewardPrefab, parentListRw, parentListRwGameMode, mostListHeight,
         buildingRow, imgPercent, txtAmountBuilding, timeProgressBar)

private:
  using Question = void (*)(NotificationController& box, Callback<> again, Callback<> without);
  static void AskAboutGear(NotificationController& box, Callback<> again, Callback<> without);
  static void AskAboutRaid(NotificationController& box, Callback<> again, Callback<> without);
  Task<bool> AskToTryAgain(Question question);
  void FitList(Node& row) const;

  std::vector<Ref<ItemRewardBattle>> itemRewardBattles;
  std::optional<bool> triesAgain;  // the player's answer
};

}  // namespace Varnholt
