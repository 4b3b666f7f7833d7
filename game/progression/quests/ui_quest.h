#pragma once
#include "engine/routines/task.h"
#include "engine/tweens/tween.h"
#include "game/core/singleton.h"

namespace Engine {
class Bar;
class Button;
class Label;
class PanelLook;
class Rectangle;
class ScrollView;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ItemUIQuest;
class ItemUiQuestPoint;
struct QuestPoint;
enum class QuestType : int;

/// The tab with the quests of the day, and the two ways that their points go: through the day and through the week,
/// each with its milestones. A new day replaces it all before the player's eyes.
class UIQuest : public FastSingleton<UIQuest> {
public:
  using Markers = std::vector<Ref<ItemUiQuestPoint>>;

  void LoadDataQuest();
  void LoadDataQuestPoint();
  void OnRefreshDay();

  /// The bars grow to what they should show.
  void RefillSlider();
  /// In so many seconds.
  void RefillSliderQuestPoint(float time);
  /// Medals fly from there, in pixels, to the counters, which had shown that much.
  void ShowGain(Vec3 from, int score, int pointsOfDay, int pointsOfWeek);

  void OnClaimClicked();
  void OnWeeklyClaimClicked();
  void ShowDataClaimed(int index);
  void ShowDataClaimedWeekly(int index);
  Ref<Rectangle> GetItemUIQuestPointRect(int index) const;
  Ref<Rectangle> GetItemUIQuestPointWeeklyRect(int index) const;

  /// What a milestone pays; only one list of it is open at a time.
  void ShowReward(const Ref<Node>& reward);
  /// Closes the screen, and opens the one where such a quest is worked on.
  Task<> LeaveFor(QuestType questType);

  void OnStart() override;
  void OnEnable() override;
  void OnDestroy() override;

private:
  void OnNews();
  void InitListQuest();
  Routine LoadTime();
  void LetScroll();
  void ShowTrack(const std::vector<QuestPoint>& track, const Markers& markers) const;
  void ShowBars(float seconds);
  void ShowClaimButtons();
  Task<> Claim(Task<> claim);

  Ref<Label> txtTime;
  Ref<Bar> sliderQuestPoint, sliderQuestPointWeekly;
  Ref<ItemUIQuest> itemUIQuest;
  Ref<Node> parentListQuest;
  Markers listQuestPointDaily, listQuestPointWeekly;
  Ref<Button> btnClaim, btnClaimWeekly;
  Ref<Node> canClaim, canClaimWeekly;  // around these buttons, while there is something for them
  Ref<PanelLook> claimLook, restLook;  // of the buttons then, and else
  Ref<ScrollView> scrollRectQuest;
  Ref<Sprite> iconMedal;
  FIELDS(UIQuest, txtTime, sliderQuestPoint, sliderQuestPointWeekly, itemUIQuest, parentListQuest, listQuestPointDaily,
         listQuestPointWeekly, btnClaim, btnClaimWeekly, canClaim, canClaimWeekly, claimLook, restLook, scrollRectQuest,
         iconMedal)
  METHODS(UIQuest, RefillSlider, LetScroll)

  Ref<Node> currentReward;
  RoutineHandle countdown;
  Tween refills[2];
  int shownDay = -1;  // of the year
  bool isLeaving = false;
};

}  // namespace Varnholt
