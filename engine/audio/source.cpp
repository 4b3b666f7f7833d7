/*
 * Lets a component start its voice only while it is active and has a clip, and silences it when
 * disabled.
 */
#include "engine/audio/source.h"

namespace Engine {

void AudioSource::Play() {
  if (IsActive() && clip) Voice::Play(clip->recording);
}

void AudioSource::OnEnable() {
  if (autoPlay) Play();
}

void AudioSource::OnDisable() { Stop(); }

}  // namespace Engine
