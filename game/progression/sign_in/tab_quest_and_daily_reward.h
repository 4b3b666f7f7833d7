#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Varnholt {

ENUM(TabSelected, None, TabQuest, TabDailyReward)

/// The screen with the quests of the day and the calendar of presents for signing in, over the home screen.
class TabQuestAndDailyReward : public Singleton<TabQuestAndDailyReward> {
public:
  static inline TabSelected tabShowOnEnable = TabSelected::TabQuest;
  int battlePassTrophy = 0;  // quest points of this visit; they fly home when it ends

  /// Ends when the screen has gone.
  Task<> Close();

private:
  FIELDS(TabQuestAndDailyReward)
};

}  // namespace Varnholt
