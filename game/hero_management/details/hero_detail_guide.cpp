/*
 * Runs a chain of tutorial hands, each started by the callback of the one before. CheckTut starts
 * it only while the saved step is 6; PointAtLevelUp then points at the level-up button until its
 * stored count runs out, moves the step on to 7 and points at the back button. From there
 * PointAtBattle points at the battle button.
 */
#include "game/hero_management/details/hero_detail_guide.h"

#include "engine/files/preferences.h"
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/widgets/buttons/button_animator_controller.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/hero_management/details/hero_tab_ui.h"
#include "game/hero_management/details/hero_upgrade_button.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

constexpr const char* feature = "HeroManagement";
constexpr int stepOfLevelUps = 6;
constexpr const char* levelUpsSeen = "countUpdateHeroInTut";
constexpr float pause = 0.1f;  // seconds

void HeroDetailGuide::CheckTut() {
  if (PlayerPrefsData::GetFtueStep(feature) == stepOfLevelUps) StartRoutine(PointAtLevelUp());
}

Routine HeroDetailGuide::PointAtLevelUp() {
  co_await RealSeconds(pause);
  Button& levelUp = *heroTabUI->LevelUpButton().GetButton();
  if (!levelUp.node->IsActive()) {            // this hero can't be raised now
    TutorialCanvas::ToggleBackground(false);  // which the last hand has left on
    co_return;
  }
  const int seen = Preferences::GetInt(levelUpsSeen);
  // Counted when the hand is shown and not when the player follows it, so leaving at this point
  // uses up one of the level-ups.
  Preferences::SetInt(levelUpsSeen, seen + 1);
  const std::array events = {EventName::FTUE_Step_22, EventName::FTUE_Step_23, EventName::FTUE_Step_24,
                             EventName::FTUE_Step_25};
  // Counts 0 to 3 each have an event and a hand on the button. At 4 the array is used up and the
  // guidance turns to the back button.
  if (seen < int(events.size())) {
    CoreAnalytic::SafeLogEvent(true, events[seen]);
    TutorialCanvas::ShowHand(levelUp, {}, {this, &HeroDetailGuide::CheckTut}, {.isNeedOffBlack = false});
    co_return;
  }
  co_await RealSeconds(pause);
  // Saved before the hand appears, so that CheckTut won't start the level-up part again if the
  // player leaves here.
  PlayerPrefsData::SetFtueStep(feature, stepOfLevelUps + 1);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_26);
  TutorialCanvas::ShowHand(*backButton, {}, {this, [this] { StartRoutine(PointAtBattle()); }});
}

Routine HeroDetailGuide::PointAtBattle() {
  // Set before the pause, while there is no hand to follow yet. It stays on until the callback of
  // the hand below lifts it.
  HomeUI::Instance()->EnableBlockClick();
  co_await RealSeconds(pause);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_27);
  TutorialCanvas::ShowHand(HomeUI::Instance()->BattleButton()->Button(), {},
                           {HomeUI::Instance(), &HomeUI::DisableBlockClick}, {.hideBgOnCallback = false});
}

}  // namespace Varnholt
