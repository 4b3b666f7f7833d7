#include "game/battle/cameras/victory_camera.h"

#include "engine/animation/animator.h"
#include "game/core/events/game_event_manager.h"

namespace Varnholt {

constexpr const char* TRIGGER_VICTORY = "Victory";

void VictoryCamera::OnStart() { GameEventManager::ListenToEnd(this, &VictoryCamera::TriggerVictory); }

void VictoryCamera::TriggerVictory() { Get<Animator>()->SetTrigger(TRIGGER_VICTORY); }

void VictoryCamera::AfterPosition(Shot& shot) {
  if (closeness <= 0) return;
  shot.angle /= Lerp(1, zoom, closeness);
  // At the rim of a map the squad doesn't stand in the middle of the picture.
  const VirtualCamera& camera = *Get<VirtualCamera>();
  if (camera.follow) shot.position = Lerp(shot.position, camera.follow->Position() + camera.offset, closeness);
}

}  // namespace Varnholt
