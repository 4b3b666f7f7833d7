#include "game/battle/battle_controller.h"

#include "game/core/event_dispatcher.h"
#include "game/core/game_event_manager.h"

namespace Varnholt {

void BattleController::OnDestroy() {
  FastSingleton::OnDestroy();
  if (GameEventManager::Exists()) GameEventManager::Instance()->ClearAllEvent();
  EventDispatcher::RemoveAllListener(EventID::EndGame);
}

}  // namespace Varnholt
