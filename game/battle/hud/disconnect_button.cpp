/*
 * Sets the fade-out flag before it starts the transition, and loads the home scene from the
 * callback handed to that.
 */
#include "game/battle/hud/disconnect_button.h"

#include "engine/scenes/scenes.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/transition_fx.h"

namespace Varnholt {

void DisconnectButton::LeaveMatch() {
  GameEventManager::Instance()->isNeedFadeOut = true;
  TransitionFX::Instance()->StartFade({this, [] { LoadScene("UI_Home"); }});
}

}  // namespace Varnholt
