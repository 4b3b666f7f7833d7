/*
 * Keeps one day button in step with the event. SetData stores the day and draws it, and the
 * LoadNotify event runs the same drawing again, so the lock, the tap and the notice follow the
 * controller's current answer. A tap passes the day on to the event screen.
 */
#include "game/progression/event/btn_select_day_carnival.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/event/ui_quest7_day_carnival_manager.h"

namespace Varnholt {

void BtnSelectDayCarnival::OnStart() {
  btnClick->clicked.Add(this, &BtnSelectDayCarnival::Tap);
  EventDispatcher::RegisterListener(EventID::LoadNotify, this, &BtnSelectDayCarnival::LoadNotify);
}

void BtnSelectDayCarnival::SetData(int day) {
  this->day = day;
  // Day 0 is shown as 1.
  txtDay->SetText(Localized("DAY_NUMBER", {day + 1}));
  LoadNotify();
}

/// The next day may begin while the player looks on.
void BtnSelectDayCarnival::LoadNotify() {
  const bool isLocked = QuestCarnivalController::IsLockedDay(day);
  lockObj->SetActive(isLocked);
  btnClick->SetInteractable(!isLocked);
  noti->SetActive(!isLocked && QuestCarnivalController::Instance()->HasQuestCarnivalCanClaimInDay(day));
}

void BtnSelectDayCarnival::Tap() { UIQuest7DayCarnivalManager::Instance()->ShowDay(day); }

}  // namespace Varnholt
