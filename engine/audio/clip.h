/// A sound that can be played. Its key is its name in content/sounds, or that of a piece in content/music: "coin",
/// "music/island".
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

  /// Ogg Vorbis or MP3, from the web or from the package of the game: "jar:file:///game!/assets/coin.ogg" is the coin
  /// of content/sounds. Throws when it can't be had.
  static Task<AudioClip*> Download(std::string address);

  void OnLoaded() override;
  ~AudioClip() override { Release(); }
  FIELDS(AudioClip)
};

}  // namespace Engine
