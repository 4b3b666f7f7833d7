#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Label;
class PopIn;
class ScrollView;
}  // namespace Engine

namespace Varnholt {

class BattlePassMilestoneUI;
class BattlePassProgressUI;
class PopupPremiumPass;
class PopupUnlockMilestone;

/// The battle pass, over the home screen: the levels of the season as a ladder with the last one on top.
class BattlePassUIManager : public FastSingleton<BattlePassUIManager> {
public:
  static constexpr int secondsBetweenCounts = 10;  // of the days that are left

  void UpdateUIs();
  // What was paid is the player's already.
  void OnPurchasePremiumSuccess() { UpdateUIs(); }
  void OnUnlockAllMilestone() { UpdateUIs(); }
  /// Gives the home screen back.
  Task<> Close();

  void OnStart() override;

private:
  void ShowSeason();
  void CountDown();
  void BuildLadder();
  float ScrollOf(int index) const;
  void FollowProgress();
  void PlaceGoldLine();
  Routine GuideFirstVisit();

  Ref<PopIn> window;
  Ref<Button> btnClose, btnUnlock, btnPremium;
  Ref<BattlePassProgressUI> progressUI;
  Ref<Label> txtTime, txtPrice;
  Ref<BattlePassMilestoneUI> milestoneUI, bigMilestoneUI;  // templates
  Ref<ScrollView> scrollRect;
  Ref<Node> goldLine;                            // below the next level to reach
  Ref<Node> premiumActivated, premiumHighlight;  // while the premium pass can be bought
  Ref<Node> noSeason;                            // in place of the ladder
  Ref<PopupUnlockMilestone> popupUnlockMilestone;
  Ref<PopupPremiumPass> popupPremiumPass;
  FIELDS(BattlePassUIManager, noSeason, window, btnClose, btnUnlock, btnPremium, progressUI, txtTime, txtPrice,
         milestoneUI, bigMilestoneUI, scrollRect, goldLine, premiumActivated, premiumHighlight, popupUnlockMilestone,
         popupPremiumPass)

  std::vector<Ref<BattlePassMilestoneUI>> _milestoneUIs;  // the first level first
  std::optional<int> seasonShown;
  int reachedShown = 0;
  RoutineHandle countdown;
  bool isClosing = false;
};

}  // namespace Varnholt
