/*
 * Opens the choice of skill cards in a running battle, with as many picks as the step names, and
 * fails if there is no battle.
 */
#include "game/battle/hud/battle_ui_manager.h"
#include "tests/drivers/steps.h"

using namespace Varnholt;

static const StepForm offerStep("offer N picks", "the battle offers so many cards, and gives a level for each",
                                [](Testbed&, const Step& step) {
                                  if (!BattleUIManager::instance) throw Problem("there is no battle");
                                  BattleUIManager::instance->ShowChooseMultipleSkill(int(step.numbers[0]), false);
                                });
