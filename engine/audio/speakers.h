/// Where sound comes out. A thread of its own decodes, streams and talks to the device, so that no frame waits for it.
/// Closed, as in tests, it swallows everything; so it does while the device is missing.
#pragma once
#include "engine/audio/recording.h"

namespace Engine::Speakers {

void Open();
void Close();
/// For the time the app is in the background.
void Hush(bool quiet);

struct Sound {
  float volume = 1, pitch = 1;
  bool loop = false;
  bool operator==(const Sound&) const = default;
};

/// Decodes it ahead, unless it is long.
void Prepare(const RecordingRef& recording);
void Forget(const RecordingRef& recording);

// Each voice plays one thing at a time; the numbers are the caller's.
void Play(int voice, const RecordingRef& recording, Sound sound, double position);
void Change(int voice, Sound sound);
void Stop(int voice);

/// True once after a lost device was replaced: all that should be heard has to be played again.
bool HaveReturned();

}  // namespace Engine::Speakers
