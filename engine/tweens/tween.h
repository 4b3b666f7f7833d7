/// Values that change by themselves for a while:
///
///   Tween::Scale(window, 1, 0.3f).With(Ease::OutBack).InRealTime();
///   Tween::Value(this, 0.0f, 1.0f, fadeTime, [this](float alpha) { SetAlpha(alpha); });
///   co_await Tween::MoveLocal(door, {0, 3, 0}, 1);
///
/// Each starts from the value it finds at its beginning and runs on while its object is inactive. When the object is
/// destroyed it ends without a word. Of two that change one value both write, the later started last.
#pragma once
#include "engine/routines/routine.h"
#include "engine/tweens/ease.h"

namespace Engine {

class AlphaGroup;
class Bar;
class Curve;
class Graphic;
class Node;
class Rectangle;

class Tween {
public:
  /// How a shake feels.
  struct Shaking {
    int vibrato = 10;       // jerks a second
    float randomness = 90;  // degrees by which a jerk may miss the opposite of the one before
    bool snapping = false;  // to whole units
    bool fadeOut = true;
  };

  static Tween Move(const Ref<Node>& node, Vec3 to, float seconds);
  static Tween MoveLocal(const Ref<Node>& node, Vec3 to, float seconds);
  static Tween Scale(const Ref<Node>& node, Vec3 to, float seconds);
  static Tween Scale(const Ref<Node>& node, float to, float seconds) { return Scale(node, Vec3(to), seconds); }
  /// The shortest way.
  static Tween Rotate(const Ref<Node>& node, Quat to, float seconds);
  /// By the whole angle, also more than one round, about an axis of its own.
  static Tween Turn(const Ref<Node>& node, Vec3 axis, float degrees, float seconds);
  /// Its local place; it ends where it began.
  static Tween Shake(const Ref<Node>& node, Vec3 strength, float seconds, Shaking how);
  static Tween Shake(const Ref<Node>& node, Vec3 strength, float seconds) { return Shake(node, strength, seconds, {}); }

  // Of the interface.
  static Tween MoveAnchored(const Ref<Rectangle>& area, Vec2 to, float seconds);
  static Tween Resize(const Ref<Rectangle>& area, Vec2 to, float seconds);
  static Tween Shake(const Ref<Rectangle>& area, Vec2 strength, float seconds, Shaking how);
  static Tween Shake(const Ref<Rectangle>& area, Vec2 strength, float seconds) {
    return Shake(area, strength, seconds, {});
  }
  static Tween Tint(const Ref<Graphic>& shown, Color to, float seconds);
  static Tween Fade(const Ref<Graphic>& shown, float to, float seconds);
  static Tween Fade(const Ref<AlphaGroup>& shown, float to, float seconds);
  static Tween Slide(const Ref<Bar>& bar, float to, float seconds);

  /// `write` gets every value on the way, `to` last; of numbers, vectors, rotations and colours. Ends with its owner.
  template <class T, class Write>
  static Tween Value(const Ref<Object>& owner, T from, T to, float seconds, Write write);
  /// For values that live in an object: `read` asks for the one to start from.
  template <class Owner, class T, class Read, class Write>
  static Tween Change(Owner* owner, T to, float seconds, Read read, Write write);

  // How it runs. Without a word: once, evenly, at once, in game time.
  Tween With(Ease ease) const;
  /// From (0, 0) to (1, 1), or wherever it leads.
  Tween With(const Curve& curve) const;
  Tween After(float seconds) const;
  static constexpr int endless = 0;
  Tween Loop(int times = endless) const;
  /// Yo-yo: every other time backwards.
  Tween BackAndForth(int times = endless) const;
  Tween InRealTime() const;
  Tween OnStep(std::function<void()> call) const;
  /// Not when it is stopped, and not when its object is destroyed.
  Tween OnEnd(std::function<void()> call) const;

  bool IsRunning() const;  // or waiting for its time, or paused
  /// Leaves the value where it is.
  void Stop() const;
  /// Jumps to its end.
  void Finish() const;
  /// Back to its start and its delay, and on from there.
  void Rewind() const;
  void Pause() const;
  void Resume() const;

  /// Goes on once it is over, however that came.
  Until operator co_await() const {
    return Until([tween = *this] { return !tween.IsRunning(); });
  }

  /// What happens on the way; derive from it for what the functions above can't do.
  struct Motion {
    virtual ~Motion() = default;
    virtual void Begin() {}
    /// From 0 to 1; some eases go beyond.
    virtual void Show(float progress) = 0;
    virtual void StartLap() {}
  };
  template <class M>
  static Tween Start(const Ref<Object>& owner, float seconds, M motion);

  class Pool;

protected:
  struct Record;
  struct Line;
  using MoveIn = Motion* (*)(void* room, Motion& from);
  static constexpr size_t room = 96;
  static Tween Start(const Ref<Object>& owner, float seconds, Motion& motion, MoveIn moveIn);
  Record* Find() const;
  static Record* Find(Tween tween) { return tween.Find(); }

private:
  uint32_t slot = 0, number = 0;
};

/// Tweens and calls along one line of time, which loops, stops and rewinds as a whole:
///
///   Sequence(this).Then(Tween::Scale(star, 1.3f, 0.1f)).Then(Tween::Scale(star, 1, 0.2f)).Call([this] { Land(); });
class Sequence : public Tween {
public:
  Sequence() = default;
  explicit Sequence(const Ref<Object>& owner);
  /// When everything before it has ended.
  Sequence& Then(Tween tween);
  /// Together with the one added last.
  Sequence& Beside(Tween tween);
  Sequence& At(float seconds, Tween tween);
  Sequence& Wait(float seconds);
  Sequence& Call(std::function<void()> call);
  Sequence& CallAt(float seconds, std::function<void()> call);

private:
  float lastStart = 0;
};

}  // namespace Engine

#include "engine/tweens/motion.h"
