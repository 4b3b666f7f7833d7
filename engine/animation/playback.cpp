/*
 * Plays clips for many players whose state lies in one shared list, each player holding only its
 * slot. `Play` and `Stop` set up a record, and `MoveAll` advances the fade and the time of each
 * running one. Once the time reaches `due`, `Reach` tells the listener of events and ends, and a
 * listener may change any player meanwhile.
 */
#include "engine/animation/playback.h"

namespace Engine {

// No time reaches it, so as `due` it also marks a clip that stands at its end.
constexpr float never = std::numeric_limits<float>::infinity();
constexpr float mostRounds = 10;  // of a loop in one frame, however short or fast it is

struct Playback::Records {
  std::vector<Record> list;
  std::vector<uint32_t> free;
};

Playback::Records& Playback::All() {
  static Records& records = *new Records;
  return records;
}
Playback::Record& Playback::Own() const { return All().list[slot]; }

Playback::Playback(ClipListener& listener) {
  Records& all = All();
  if (all.free.empty()) {
    slot = uint32_t(all.list.size());
    all.list.emplace_back();
  } else {
    slot = all.free.back();
    all.free.pop_back();
  }
  Own().listener = &listener;
}

// `plays` outlives the record and still grows, so that a `Reach` under way for this slot stops
// when a listener destroys its player.
Playback::~Playback() {
  uint32_t plays = Own().plays;
  Own() = Record();
  Own().plays = plays + 1;
  All().free.push_back(slot);
}

void Playback::FindDue(Record& record) {
  const Clip& clip = *record.now.clip;
  record.due = record.nextEvent < clip.marks.size() ? clip.marks[record.nextEvent].time : clip.length;
}

void Playback::Play(const Clip& clip, float fade, float from) {
  Record& own = Own();
  // The old clip stands still at `timeBefore` while it fades. With a fade of 0.25 the share grows
  // by 4 a second.
  own.now.before = fade > 0 ? own.now.clip : nullptr;
  own.now.timeBefore = own.now.time;
  own.now.share = own.now.before ? 0 : 1;
  own.fadeSpeed = fade > 0 ? 1 / fade : 0;
  own.now.clip = &clip;
  own.now.time = from;
  own.loops = clip.loop;
  own.nextEvent = 0;
  // Marks before `from` are skipped, one exactly there still fires: marks at 0.2 and 0.5, played
  // from 0.5, begin with the second.
  for (const ClipMark& mark : clip.marks) own.nextEvent += mark.time < from;
  own.rounds = 0;
  ++own.plays;
  FindDue(own);
}

void Playback::Stop(float fade) {
  Record& own = Own();
  own.now = fade > 0 ? Moment{nullptr, 0, own.now.clip, own.now.time, 0} : Moment();
  own.fadeSpeed = fade > 0 ? 1 / fade : 0;
  own.due = never;
  ++own.plays;
}

float Playback::Progress() const {
  const Record& own = Own();
  if (!own.now.clip || own.now.clip->length <= 0) return 0;
  return float(own.rounds) + own.now.time / own.now.clip->length;
}

bool Playback::HasEnded() const {
  const Record& own = Own();
  return own.now.clip && own.due == never;
}

void Playback::MoveAll(float gameTime, float realTime) {
  Records& all = All();
  for (uint32_t slot = 0; slot < all.list.size(); ++slot) {
    Record& record = all.list[slot];
    if (!record.isOn || !(record.now.clip || record.now.before)) continue;
    float step = record.inRealTime ? realTime : gameTime;
    if (record.now.before) {
      record.now.share += step * record.fadeSpeed;
      if (record.now.share >= 1) record.now.share = 1, record.now.before = nullptr;
    }
    record.now.time += step * record.speed;
    if (record.now.time >= record.due) Reach(slot);
    // Whatever it called may have played another clip, or made new players.
    if (all.list[slot].tellsMoves) all.list[slot].listener->OnClipMoved();
  }
}

/// Goes through all events and ends that the time has passed.
void Playback::Reach(uint32_t slot) {
  // Looked up anew each time, because a listener may add players and so move the list in memory.
  auto record = [slot]() -> Record& { return All().list[slot]; };
  const uint32_t plays = record().plays;
  while (record().plays == plays && record().now.time >= record().due) {
    Record& own = record();
    const Clip& clip = *own.now.clip;
    if (own.nextEvent < clip.marks.size()) {
      const std::string& operation = clip.marks[own.nextEvent++].operation;
      FindDue(own);
      own.listener->OnClipEvent(operation);
    } else if (own.loops && clip.length > 0) {
      // At length 1 a time of 3.7 becomes 2.7, but 50 becomes 9, which leaves nine more rounds.
      own.now.time = std::min(own.now.time, mostRounds * clip.length) - clip.length;
      own.nextEvent = 0;
      ++own.rounds;
      FindDue(own);
    } else {
      // Set before the call, so that the listener already finds the clip ended and may play
      // another.
      own.now.time = clip.length;
      own.due = never;
      own.listener->OnClipEnd();
    }
  }
}

}  // namespace Engine
