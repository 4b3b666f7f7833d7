// How far the player is in the seven-day event.
#include "game/progression/event/quest_carnival_controller.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

static const StepForm eventSteps[] = {
    {"event done", "all its days are open, and each of its quests can be claimed",
     [](Testbed&, const Step&) { QuestCarnivalController::CompleteAllQuest(); }},
    {"event points N", "that the quests of the event have brought",
     [](Testbed&, const Step& step) {
       // N replaces the total instead of adding to it, so the step gives the same points however
       // often it runs. It is set before the save, which would otherwise write the old one.
       QuestCarnivalController::Quest7DayCarnival()->totalQuestXp = int(step.numbers[0]);
       QuestCarnivalController::SaveCarnivalQuest(true);
     }},
};

}  // namespace Varnholt
