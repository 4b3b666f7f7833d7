/*
 * Registers one step that adds an amount to a kind of quest through the quest controller, so that
 * a script needn't play for that progress.
 */
#include "game/progression/quests/quest_controller.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/steps.h"

namespace Varnholt {

static const StepForm questStep("quest KIND N", "so much more of that is done: quest DefeatCreep 300",
                                [](Testbed&, const Step& step) {
                                  QuestController::Instance()->AddValueQuest(
                                      Chosen<QuestType>(step.texts[0], "kind of quest"), int(step.numbers[0]));
                                });

}  // namespace Varnholt
