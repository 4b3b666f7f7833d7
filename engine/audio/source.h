/// Gives an object a sound of its own: a fountain, a shield that hums, the music of a scene. Heard everywhere alike.
#pragma once
#include "engine/audio/clip.h"
#include "engine/audio/voice.h"
#include "engine/scenes/component.h"

namespace Engine {

class AudioSource : public Component, public Voice {
public:
  Ref<AudioClip> clip;    // a change is heard at the next Play
  bool autoPlay = false;  // each time it becomes active

  /// From the beginning. Silent while the object or the component is off.
  void Play();
  void Stop() { Voice::Stop(); }
  void Pause() { Voice::Pause(); }
  void Resume() { Voice::Resume(); }

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(AudioSource, clip, volume, pitch, loop, autoPlay)
  METHODS(AudioSource, Play, Stop, Pause, Resume)
};

}  // namespace Engine
