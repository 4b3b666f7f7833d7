/*
 * Starts the clip player on its node, if there is one.
 */
#include "game/core/motion/play_animation.h"

#include "engine/animation/clip_player.h"

namespace Varnholt {

void PlayAnimation::OnStart() {
  if (auto* player = Get<ClipPlayer>()) player->Play();
}

}  // namespace Varnholt
