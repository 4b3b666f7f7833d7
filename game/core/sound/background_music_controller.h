#pragma once
#include "engine/audio/source.h"
#include "game/core/names.h"

namespace Varnholt {

class MusicChange;

/// Cross-fades from one piece of music to the next. Screens that want their own ask for it and withdraw; the latest
/// request that still stands is heard.
class BackgroundMusicController : public Component {
public:
  void Play(const Ref<AudioClip>& audioClip, const Ref<MusicChange>& musicChange, bool loop);
  void Stop(const Ref<MusicChange>& musicChange);
  /// Any piece of the latest request, from its beginning.
  void Play();
  void Stop();
  /// Until the next piece begins.
  void PlayAmbience(const Ref<AudioClip>& clip);

  void TurnMusic(bool isOn);
  void TurnSfx(bool isOn);

private:
  bool IsHeard(const Ref<AudioClip>& clip) const;
  void ChangeTo(const Ref<AudioClip>& clip, bool loop);
  Routine FadeOut();
  Routine FadeIn(Ref<AudioClip> clip, bool loop);

  Ref<AudioSource> musicAudioSource1, musicAudioSource2, sfxAudioSource;
  float fadeInTime = 1, fadeOutTime = 1;  // seconds between silence and full volume
  FIELDS(BackgroundMusicController, musicAudioSource1, musicAudioSource2, sfxAudioSource, fadeInTime, fadeOutTime)

  std::vector<Ref<MusicChange>> _listMusicChanges;
  Ref<AudioSource> _playingAudioSrc;
  RoutineHandle fadingIn;
  bool isEnding = false;  // what plays now fades out, and nothing follows
};

}  // namespace Varnholt
