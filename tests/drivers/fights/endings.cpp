// The steps that end the game.
#include "tests/drivers/testbed.h"

static void RestartGame(Testbed& game, const Step&) {
  game.Close();
  game.Open();
}
static const StepForm restartStep("restart", "the game quits and begins again, with what it kept", RestartGame);
