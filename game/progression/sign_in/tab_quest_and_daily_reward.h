#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Label;
class PopIn;
class Tabs;
}  // namespace Engine

namespace Varnholt {

ENUM(TabSelected, None, TabQuest, TabDailyReward)

/// The screen with the quests of the day and the calendar of presents for signing in, over the home screen.
class TabQuestAndDailyReward : public Singleton<TabQuestAndDailyReward> {
public:
  static inline TabSelected tabShowOnEnable = TabSelected::TabQuest;
  int battlePassTrophy = 0;  // quest points of this visit; they fly home when it ends

  void SwitchTab(TabSelected tab);
  /// Ends when the screen has gone. Nothing in it answers any more.
  Task<> Close();

  void OnWake() override;
  void OnEnable() override;

private:
  void ShowTitle();
  void FlyMedals();

  Ref<Tabs> tabs;  // in the order of `TabSelected`
  Ref<Label> txtTitle;
  Ref<Button> btnClose;
  Ref<PopIn> window;
  Ref<Node> content;  // where the medals set out
  FIELDS(TabQuestAndDailyReward, tabs, txtTitle, btnClose, window, content)
};

}  // namespace Varnholt
