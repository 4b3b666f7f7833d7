/// A sound that can be played: "click" from content/sounds, "music/island" from content/music.
#pragma once
#include "engine/assets/asset.h"
#include "engine/audio/recording.h"

namespace Engine {

class AudioClip : public Asset {
public:
  RecordingRef recording;                                                     // none once it is released
  float Length() const { return recording ? float(recording->seconds) : 0; }  // seconds
  /// Lets go of the samples; whoever plays it falls silent.
  void Release();

  ~AudioClip() override { Release(); }
  FIELDS(AudioClip)
};

}  // namespace Engine
