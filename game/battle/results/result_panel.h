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
class TutorialGameRewardConfig;

/// What victory and defeat share. Each works out what the battle pays, waits for the backend where that has a say, and
/// then changes progress and pays in one stretch. Only after that anything is shown, and no picture is waited for.
class ResultPanel : public Component {
public:
  const std::vector<GameResource>& Resources() const { return resources; }

  /// Only one way out is taken, or paid for, and none before the battle is settled: one that is tapped earlier waits.
  Task<> Leave(std::function<void()> way);

protected:
  /// Crystal defence, boss tower and the rushes have a layout of their own.
  static bool IsGameMode();
  /// Where nobody plays, as in scenes for trying, nothing is paid.
  static bool IsForSomebody();
  /// Against a stored island, before the player has a name.
  static bool IsLocalRaid();
  static float BuildingDamageRatio();
  /// Of the first `count` stages of the chapter, each as a first win or as a later one.
  static std::vector<GameResource> RewardsOfStages(int count);
  /// For reports.
  static std::string Location();

  /// Fades in, counts the opening for reports, and settles the battle; the way home opens also when that fails.
  Task<> Open(const char* event, const char* counter);
  virtual Task<> LoadData() = 0;
  virtual Task<> LoadDataGameMode() = 0;
  void ShowButtons();

  // These fill `resources`. False when there is nothing to go on with.
  /// When the backend can't make the gear, the player may try again or do without.
  Task<bool> Prepare(std::vector<GameResource> rewards);
  /// The backend is asked until it answers, or the player leaves without the pay.
  Task<bool> SubmitRaid(GameMatchStatus status);

  /// Its first `stagesWon` stages are no first wins from now on, and the first battle's tutorial is over.
  void EndChapter(GameMatchStatus status, int stagesWon);
  void Pay(const std::string& location, const std::string& event);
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
  Ref<TutorialGameRewardConfig> ftueRewardConfig;
  FIELDS(ResultPanel, content, time, btnHome, itemRewardPrefab, parentListRw, parentListRwGameMode, mostListHeight,
         buildingRow, imgPercent, txtAmountBuilding, timeProgressBar, ftueRewardConfig)

  std::vector<GameResource> resources;

private:
  using Question = void (*)(NotificationController& box, Callback<> again, Callback<> without);
  static void AskAboutGear(NotificationController& box, Callback<> again, Callback<> without);
  static void AskAboutRaid(NotificationController& box, Callback<> again, Callback<> without);
  Task<bool> AskToTryAgain(Question question);
  void FitList(Node& row) const;

  std::vector<Ref<ItemRewardBattle>> itemRewardBattles;
  std::optional<bool> triesAgain;  // the player's answer
  bool isSettled = false, isLeaving = false;
};

}  // namespace Varnholt
