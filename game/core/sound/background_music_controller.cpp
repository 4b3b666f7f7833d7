/*
 * Cross-fades music between two sources and keeps a list of the screens' requests. Each change
 * stops the running fades, fades out the current source and starts the clip on the other one.
 * Withdrawing a request goes back to the last one in the list. Ambience has its own source and
 * changes without a fade.
 */
#include "game/core/sound/background_music_controller.h"

#include "engine/time/clock.h"
#include "game/core/sound/music_change.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/saves/player_prefs_data.h"

namespace Varnholt {

constexpr float fullMusic = SoundManager::DEFAULT_MUSIC_VOLUME, fullAmbience = SoundManager::DEFAULT_SOUND_VOLUME;

// ---- requests

void BackgroundMusicController::Play(const Ref<AudioClip>& audioClip, const Ref<MusicChange>& musicChange, bool loop) {
  // Entered even when the clip is already heard, so that Stop finds the request later.
  if (musicChange) _listMusicChanges.push_back(musicChange);
  if (IsHeard(audioClip)) return;
  ChangeTo(audioClip, loop);
  PlayAmbience(musicChange ? musicChange->GetSfx() : nullptr);
}

void BackgroundMusicController::Stop(const Ref<MusicChange>& musicChange) {
  auto place = std::find(_listMusicChanges.begin(), _listMusicChanges.end(), musicChange);
  if (place == _listMusicChanges.end()) return;
  _listMusicChanges.erase(place);
  // With no request left, the music plays on until something replaces or ends it.
  if (_listMusicChanges.empty()) return;
  MusicChange& latest = *_listMusicChanges.back();
  Ref<AudioClip> clip = latest.GetMusic();
  if (IsHeard(clip)) return;
  if (clip) ChangeTo(clip, true);
  PlayAmbience(latest.GetSfx());
}

void BackgroundMusicController::Play() {
  if (_listMusicChanges.empty()) return;
  if (Ref<AudioClip> clip = _listMusicChanges.back()->GetMusic()) ChangeTo(clip, true);
}

void BackgroundMusicController::Stop() {
  // Otherwise both fades would pull the volume of one source in opposite directions.
  fadingIn.Stop();
  isEnding = true;
  StartRoutine(FadeOut());
}

// ---- settings

void BackgroundMusicController::TurnMusic(bool isOn) {
  if (isOn) {
    if (_playingAudioSrc && _playingAudioSrc->IsPlaying()) _playingAudioSrc->volume = fullMusic;
    return;
  }
  // A running fade would raise the volume again.
  StopAllRoutines();
  musicAudioSource1->volume = musicAudioSource2->volume = 0;
}

void BackgroundMusicController::TurnSfx(bool isOn) { sfxAudioSource->volume = isOn ? fullAmbience : 0; }

// ---- sources

bool BackgroundMusicController::IsHeard(const Ref<AudioClip>& clip) const {
  return _playingAudioSrc && _playingAudioSrc->IsPlaying() && _playingAudioSrc->clip == clip && !isEnding;
}

void BackgroundMusicController::ChangeTo(const Ref<AudioClip>& clip, bool loop) {
  StopAllRoutines();
  // FadeOut goes first, since it takes the playing source before FadeIn makes the other one
  // current.
  StartRoutine(FadeOut());
  fadingIn = StartRoutine(FadeIn(clip, loop));
}

void BackgroundMusicController::PlayAmbience(const Ref<AudioClip>& clip) {
  sfxAudioSource->Stop();
  sfxAudioSource->clip = clip;
  sfxAudioSource->Play();
}

Routine BackgroundMusicController::FadeOut() {
  Ref<AudioSource> source = _playingAudioSrc;
  if (!source || !source->IsPlaying() || !PlayerPrefsData::GetMusicSetting()) co_return;
  // From full volume with fadeOutTime 1, a frame of 0.02 s takes 2 percent, so silence comes after
  // about 50 frames.
  for (; source->volume > 0; co_await NextFrame()) source->volume -= Time::FrameUnscaled() * fullMusic / fadeOutTime;
  source->Stop();
}

Routine BackgroundMusicController::FadeIn(Ref<AudioClip> clip, bool loop) {
  Ref<AudioSource> source = _playingAudioSrc == musicAudioSource1 ? musicAudioSource2 : musicAudioSource1;
  _playingAudioSrc = source;
  isEnding = false;
  source->Stop();
  source->volume = 0;
  source->clip = clip;
  source->loop = loop;
  source->Play();
  // It plays on silently, so TurnMusic can bring it back by volume alone.
  if (!PlayerPrefsData::GetMusicSetting()) co_return;
  for (; source->volume < fullMusic; co_await NextFrame())
    source->volume += Time::FrameUnscaled() * fullMusic / fadeInTime;
  // The last step can overshoot.
  source->volume = fullMusic;
}

}  // namespace Varnholt
