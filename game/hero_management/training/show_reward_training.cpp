/*
 * Lists the result of each training hero and reports all slots to analytics. Show fixes one
 * moment, builds a row per hero up to that moment and hides the close button; the rows call back
 * when they are through, and the last one brings the button back. Close then passes the same
 * moment to the caller.
 */
#include "game/hero_management/training/show_reward_training.h"

#include "engine/format/number.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/hero_management/training/training_hero_success_slot.h"
#include "game/hero_management/training/ui_training_hero_manager.h"

namespace Varnholt {

void ShowRewardTraining::OnStart() { btnClose->clicked.Add(this, &ShowRewardTraining::Close); }

void ShowRewardTraining::Show(Callback<DateTime> onDone) {
  // Taken once, so the levels in the rows and whatever the caller does in onDone rest on the same
  // end.
  end = WorldTimeAPI::GetCurrentUtcDateTime();
  onClose = std::move(onDone);
  content->SetActive(true);
  const TimeSpan totalTimeTrain = TrainingHeroManager::Instance()->TimeTrained();
  txtTimeTotal->SetText(UITrainingHeroManager::Describe(totalTimeTrain));
  LoadDataSuccess(totalTimeTrain);
}

void ShowRewardTraining::LoadDataSuccess(TimeSpan totalTimeTrain) {
  const TrainingHeroManager& training = *TrainingHeroManager::Instance();
  CoreAnalytic::Parameters report{{EventParam::time_train, totalTimeTrain.TotalMinutes()}};
  for (Node* row : parentList->Children()) Destroy(row);
  btnClose->node->SetActive(false);
  curRun = 0;
  // Counts by the same rule as the loop, unlocked and with a hero, and is set before any row can
  // call back.
  countRun = training.CountInTraining();
  for (int id = 1; id <= TrainingHeroManager::slotCount; ++id) {
    const int heroId = training.IsSlotUnLocked(id) ? training.GetSlotData(id)->heroId : 0;
    // Slots without a hero keep the underscore, so the report has the same keys however many are
    // in use.
    Value name = "_", startLevel = "_", endLevel = "_";
    if (heroId != 0) {
      const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(heroId);
      name = hero->name;
      startLevel = hero->level;
      endLevel =
          Copy(trainingHeroSuccessSlot, parentList.Get())->ShowData(heroId, id, end, [this] { ChildShowDone(); });
    }
    report[Format("slot_{0}_name", {id})] = name;
    report[Format("slot_{0}_start_level", {id})] = startLevel;
    report[Format("slot_{0}_end_level", {id})] = endLevel;
  }
  CoreAnalytic::SafeLogEvent(false, EventName::training_finish_appear, report);
}

// With three rows the button stays hidden at 1 and 2 and appears at 3.
void ShowRewardTraining::ChildShowDone() { btnClose->node->SetActive(++curRun == countRun); }

void ShowRewardTraining::Close() {
  content->SetActive(false);
  // The callback is taken out before it runs, so it may call Show again without its new one being
  // lost.
  std::exchange(onClose, nullptr)(end);
}

}  // namespace Varnholt
