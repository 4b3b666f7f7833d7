/*
 * Keeps the position of every sounding voice by the clock and tells the speakers what to play. A
 * voice takes a number when it starts and gives it back when it falls silent. In the input phase
 * the table moves on all that aren't paused and passes on changed settings. Since the position is
 * kept here, a voice can be played again from the same place when the device returns.
 */
#include "engine/audio/voice.h"

#include "engine/loop/loop.h"
#include "engine/reflection/static.h"

namespace Engine {

/// Those that are not silent. A voice keeps its number until it is.
class Voices {
public:
  ~Voices() {
    // A voice may outlive the table; with -1 its destructor doesn't reach for it.
    for (Voice* voice : all)
      if (voice) voice->number = -1;
  }

  int Enter(Voice& voice) {
    // Gaps are used again: with 0 and 2 taken, the next voice gets 1.
    auto free = std::find(all.begin(), all.end(), nullptr);
    if (free == all.end()) free = all.insert(free, nullptr);
    *free = &voice;
    return int(free - all.begin());
  }
  void Leave(int number) { all[number] = nullptr; }

  void Advance() {
    bool anew = Speakers::HaveReturned();
    for (Voice* voice : all) {
      if (!voice || voice->paused) continue;
      voice->Advance(Time::FrameUnscaled());
      // Advance may just have ended the voice, which then has neither recording nor number.
      if (anew && voice->recording) Speakers::Play(voice->number, voice->recording, voice->told, voice->position);
    }
  }

private:
  std::vector<Voice*> all;
};

static Static<Voices> voices;
static const AtPhase advance(Phase::Input, [] { voices->Advance(); });

void Voice::Play(RecordingRef next) {
  if (!next) return Stop();
  if (number < 0) number = voices->Enter(*this);
  recording = std::move(next);
  position = 0;
  paused = false;
  told = Sound();
  Speakers::Play(number, recording, told, position);
}

void Voice::Stop() {
  if (number >= 0) Speakers::Stop(number);
  Leave();
}

void Voice::Pause() {
  if (!IsPlaying()) return;
  // The number and position stay, so Resume goes on from here.
  paused = true;
  Speakers::Stop(number);
}

void Voice::Resume() {
  if (!paused) return;
  paused = false;
  Speakers::Play(number, recording, told, position);
}

void Voice::Leave() {
  if (number >= 0) voices->Leave(number);
  number = -1;
  recording.reset();
  paused = false;
}

void Voice::Advance(double seconds) {
  position += seconds * pitch;
  if (position >= recording->seconds) {
    if (!loop) return Leave();  // what is left of it in the device may sound on
    // Keeps the overshoot: 10.2 seconds into a recording of 10 becomes 0.2.
    position = std::fmod(position, recording->seconds);
  }
  if (Speakers::Sound now = Sound(); now != told) Speakers::Change(number, told = now);
}

}  // namespace Engine
