/*
 * Closes every other open sheet when one is enabled, then chooses its canvas order anew each
 * frame. The sheet drops back while the game is held or the battle is decided.
 */
#include "game/devtools/sandbox/sandbox_sheet.h"

#include "engine/ui/canvas.h"
#include "game/battle/battle_controller.h"
#include "game/core/time/game_helper.h"

namespace Varnholt {

constexpr int inFront = 34502, behindQuestions = 9;

void SandboxSheet::OnEnable() {
  for (SandboxSheet* open : FindAll<SandboxSheet>())
    if (open != this) open->node->SetActive(false);
  // Sets the order at once, so that the sheet does not wait for its next frame with an old one.
  OnFrame();
}

void SandboxSheet::OnFrame() {
  const bool isAsked = GameHelper::IsHeld() || BattleController::IsDecided();
  Get<Canvas>()->SetOrder(isAsked ? behindQuestions : inFront);
}

}  // namespace Varnholt
