/// Running clips. They lie together in one list, which a frame walks once; a joint moves only when it is drawn.
#pragma once
#include "engine/animation/clip.h"

namespace Engine {

/// Hears what happens in a clip it plays.
class ClipListener {
public:
  virtual void OnClipEvent(const std::string& operation) = 0;
  /// A clip that does not loop stands at its end now.
  virtual void OnClipEnd() {}
  /// Each frame while it runs, for those who asked for it.
  virtual void OnClipMoved() {}

protected:
  ~ClipListener() = default;
};

class Playback {
public:
  /// A clip at a moment, fading into another while `share` grows.
  struct Moment {
    const Clip* clip = nullptr;
    float time = 0;
    const Clip* before = nullptr;
    float timeBefore = 0;
    float share = 1;  // of `clip`; the rest is `before`
  };

  explicit Playback(ClipListener& listener);
  Playback(const Playback&) = delete;
  ~Playback();

  void Play(const Clip& clip, float fade = 0, float from = 0);
  /// Whatever the clip itself says.
  void SetLoops(bool on) { Own().loops = on; }
  void Stop(float fade = 0);
  const Clip* Current() const { return Own().now.clip; }
  float Time() const { return Own().now.time; }
  /// 0 at the start, 1 at the end; looping clips count on: 2.5 is in the middle of the third round.
  float Progress() const;
  bool HasEnded() const;
  const Moment& Now() const { return Own().now; }

  /// 0 stands still.
  void SetSpeed(float speed) { Own().speed = speed; }
  float Speed() const { return Own().speed; }
  /// Time passes only while it is on: with its object, usually.
  void SetOn(bool on) { Own().isOn = on; }
  void SetRealTime(bool on) { Own().inRealTime = on; }
  void TellMoves(bool on) { Own().tellsMoves = on; }

  static void MoveAll(float gameTime, float realTime);

private:
  struct Record {
    Moment now;
    float speed = 1;
    float due = 0;  // the next event, or the end
    float fadeSpeed = 0;
    bool isOn = false, loops = false, inRealTime = false, tellsMoves = false;
    uint16_t nextEvent = 0;
    uint32_t plays = 0;   // grows with every Play and Stop
    uint32_t rounds = 0;  // of a looping clip
    ClipListener* listener = nullptr;
  };
  struct Records;
  static Records& All();
  static void Reach(uint32_t slot);
  static void FindDue(Record& record);
  Record& Own() const;

  uint32_t slot;
};

}  // namespace Engine
