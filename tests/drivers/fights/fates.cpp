/// Short cuts through a battle.
#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

// Throws unless a stage is being played, so the steps below can use the battle without a check of
// their own.
static BattleController& FoughtBattle() {
  if (!BattleController::IsGamePlaying()) throw Problem("no stage is being fought");
  return *BattleController::instance;
}

static const StepForm clearStageStep("clear-stage", "it is won at once",
                                     [](Testbed&, const Step&) { FoughtBattle().CallEndGame(); });

// The dead are passed over, so that no hero dies twice.
static const StepForm fellSquadStep("fell-squad", "every hero falls at once", [](Testbed&, const Step&) {
  for (const auto& hero : BattleController::Squad(FoughtBattle().ListHeroesAll()))
    if (!hero->IsDead()) hero->Dead();
});

}  // namespace Varnholt
