#pragma once
#include "engine/audio/source.h"
#include "game/core/names.h"

namespace Varnholt {

/// The channels on which sound effects play, and the clips that are ready for them, by the names of their files.
class AudioPlayer : public Component {
public:
  static inline Ref<AudioPlayer> instance;

  int numChannels = 64;
  bool sound = true;  // goes on when the app comes back from the background; else falls silent

  /// Answers at once; the clip can be played as soon as it is there.
  static void Load(const std::string& name);
  static void UnLoad(const std::string& name);
  /// Cuts what the channel was playing. One file can't begin twice within `minInterval`.
  static void Play(int channel, const std::string& name, float volume, bool loop, float pitch);
  static void Stop(int channel);
  static bool IsPlaying(int channel);
  static void Pause();
  static void Resume();
  /// Channels and clips are gone.
  static void Destroy();

  void OnWake() override;
  void OnPause(bool paused) override;
  void OnDestroy() override;

private:
  Task<> Fetch(std::string name);

  float minInterval = 0.05f;  // seconds of the player's time
  FIELDS(AudioPlayer, numChannels, sound, minInterval)
};

}  // namespace Varnholt
