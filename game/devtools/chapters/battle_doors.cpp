/*
 * Connects two buttons with two ways into a battle. Both first take away the tutorial's pointing
 * hand. Then one starts a fade, with loading a CHEAT battle as its callback, and the other passes
 * the typed name on to the matchmaking popup.
 */
#include "game/devtools/chapters/battle_doors.h"

#include "engine/ui/controls/input_field.h"
#include "game/battle/battle_mode.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

void BattleDoors::OnStart() {
  cheatBtn->clicked.Add(this, &BattleDoors::StartCheatBattle);
  btnStartPvpWithUser->clicked.Add(this, &BattleDoors::StartPvpWithUser);
}

void BattleDoors::StartCheatBattle() {
  TutorialCanvas::StopShowHand();
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::CHEAT, 0, nullptr); });
}

void BattleDoors::StartPvpWithUser() {
  TutorialCanvas::StopShowHand();
  NotificationController::instance->ShowStartMatchMakingWithUser(startPvpNickNameInputField->Text());
}

}  // namespace Varnholt
