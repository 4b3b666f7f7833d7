/*
 * Registers two steps for the battle pass: one adds trophies, the other moves the clocks to the
 * end of its season.
 */
#include "game/core/time/world_time_api.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "tests/drivers/clocks.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

static const StepForm trophiesStep("trophies N more", "in the battle pass", [](Testbed&, const Step& step) {
  BattlePassManager::instance->AddTrophy(int(step.numbers[0]), true);
});
static const StepForm seasonStep("season ends", "that of the battle pass; all clocks move on",
                                 [](Testbed&, const Step&) {
                                   // Moves by the time that is left: with two days to go, two
                                   // days.
                                   MoveClocks(BattlePassManager::instance->GetEndTime() -
                                              WorldTimeAPI::GetCurrentUtcDateTime());
                                 });

}  // namespace Varnholt
