/*
 * Registers a step that adds N trophies to the battle pass, with N cut to an int.
 */
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

static const StepForm trophiesStep("trophies N more", "in the battle pass", [](Testbed&, const Step& step) {
  BattlePassManager::instance->AddTrophy(int(step.numbers[0]), true);
});

}  // namespace Varnholt
