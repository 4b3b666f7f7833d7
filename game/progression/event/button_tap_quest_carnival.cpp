/*
 * Joins a tab's button to the event screen, which gets the tab's type and the tab itself.
 */
#include "game/progression/event/button_tap_quest_carnival.h"

#include "engine/ui/controls/control.h"

namespace Varnholt {

void ButtonTapQuestCarnival::OnStart() { Get<Button>()->clicked.Add(this, &ButtonTapQuestCarnival::BtnClick); }
void ButtonTapQuestCarnival::BtnClick() { UIQuest7DayCarnivalManager::Instance()->SwitchTab(myType, this); }

}  // namespace Varnholt
