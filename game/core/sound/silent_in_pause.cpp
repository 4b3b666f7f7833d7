/*
 * Pauses or resumes the object's sources only in the frame where the time scale reaches or leaves
 * zero.
 */
#include "game/core/sound/silent_in_pause.h"

#include "engine/audio/source.h"
#include "engine/time/clock.h"

namespace Varnholt {

void SilentInPause::OnFrame() {
  const bool stands = Time::Scale() == 0;
  if (std::exchange(isSilent, stands) == stands) return;
  for (AudioSource* source : node->GetAll<AudioSource>()) stands ? source->Pause() : source->Resume();
}

}  // namespace Varnholt
