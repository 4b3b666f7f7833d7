/// Plays one recording at a time. How far it has come follows the player's time, never the game's, and needs no sound
/// device: "playing" means the same on a phone and in a test.
#pragma once
#include "engine/audio/speakers.h"

namespace Engine {

class Voice {
public:
  // May change while it plays.
  float volume = 1;
  float pitch = 1;  // twice as high is also twice as fast
  bool loop = false;

  Voice() = default;
  Voice(const Voice&) = delete;
  ~Voice() { Stop(); }

  /// From the beginning; cuts what it was playing.
  void Play(RecordingRef recording);
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const { return recording && !paused; }
  /// Seconds from the beginning of the recording.
  double Position() const { return position; }

private:
  friend class Voices;
  void Advance(double seconds);
  void Leave();
  Speakers::Sound Sound() const { return {volume, pitch, loop}; }

  RecordingRef recording;  // none while it is silent
  double position = 0;
  int number = -1;  // among all that are not silent
  bool paused = false;
  Speakers::Sound told;
};

}  // namespace Engine
