/*
 * Asks for a screen's music shortly after it opens, once the sound manager exists, and withdraws
 * the request when it closes.
 */
#include "game/core/sound/music_change.h"

#include "engine/random/random.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float wait = 0.1f;  // seconds in which the screen before it can go

Ref<AudioClip> MusicChange::GetMusic() const {
  if (audioClips.empty()) return nullptr;
  return audioClips[size_t(engineRandom.Below(int(audioClips.size())))];
}

void MusicChange::OnEnable() { StartRoutine(Begin()); }

Routine MusicChange::Begin() {
  co_await Until([] { return SoundManager::Instantiated(); });
  co_await Seconds(wait);
  if (SoundManager::instance) SoundManager::instance->PlayMusicBackground(GetMusic(), this, true);
}

void MusicChange::OnDisable() {
  // A screen closed within the wait must not ask any more; nobody would withdraw that request.
  StopAllRoutines();
  if (SoundManager::instance) SoundManager::instance->StopMusicBackground(this);
}

}  // namespace Varnholt
