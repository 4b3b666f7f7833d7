#include "engine/audio/clip.h"

#include "engine/audio/speakers.h"

namespace Engine {

void AudioClip::Release() {
  if (recording) Speakers::Forget(recording);
  recording.reset();
}

}  // namespace Engine
