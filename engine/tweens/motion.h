/// The templates behind tween.h.
#pragma once
#include "engine/tweens/tween.h"

namespace Engine {

template <class T>
T Between(const T& from, const T& to, float progress) {
  // Gives the target itself at the end, since from + (to - from) needn't meet it exactly in
  // floating point.
  if (progress == 1) return to;
  // Rotations take the shorter arc. Whole numbers are reckoned as doubles and rounded: from 0 to
  // 10, a progress of 0.26 gives 3, not 2.
  if constexpr (std::is_same_v<T, Quat>)
    return glm::normalize(glm::slerp(from, to, progress));
  else if constexpr (std::is_same_v<T, Color>)
    return {Between(from.r, to.r, progress), Between(from.g, to.g, progress), Between(from.b, to.b, progress),
            Between(from.a, to.a, progress)};
  else if constexpr (std::is_integral_v<T>)
    return T(std::lround(double(from) + (double(to) - double(from)) * progress));
  else
    return from + (to - from) * progress;
}

template <class T, class Write>
struct ValueMotion : Tween::Motion {
  ValueMotion(T from, T to, Write write) : from(from), to(to), write(std::move(write)) {}
  void Show(float progress) override { write(Between(from, to, progress)); }
  T from, to;
  Write write;
};

template <class Owner, class T, class Read, class Write>
struct ChangeMotion : Tween::Motion {
  ChangeMotion(Owner* owner, T to, Read read, Write write) : owner(owner), to(to), read(read), write(write) {}
  // Read only when the first value is about to be shown, so after a delay or in a sequence it
  // starts from what the owner holds by then.
  void Begin() override { from = std::invoke(read, *owner); }
  void Show(float progress) override { std::invoke(write, *owner, Between(from, to, progress)); }
  Owner* owner;  // the tween ends before it goes
  T from{}, to;
  Read read;
  Write write;
};

/// One that is too large for its place.
struct MotionElsewhere : Tween::Motion {
  explicit MotionElsewhere(std::unique_ptr<Motion> motion) : motion(std::move(motion)) {}
  void Begin() override { motion->Begin(); }
  void Show(float progress) override { motion->Show(progress); }
  void StartLap() override { motion->StartLap(); }
  std::unique_ptr<Motion> motion;
};

template <class M>
Tween Tween::Start(const Ref<Object>& owner, float seconds, M motion) {
  // A motion of more than 96 bytes goes to the heap, and Start is called again with a wrapper that
  // holds just the pointer and so fits. A smaller one is moved into the record by the lambda,
  // which still knows its type M.
  if constexpr (sizeof(M) > room || alignof(M) > alignof(std::max_align_t))
    return Start(owner, seconds, MotionElsewhere(std::make_unique<M>(std::move(motion))));
  else
    return Start(owner, seconds, motion,
                 [](void* room, Motion& from) -> Motion* { return new (room) M(std::move(static_cast<M&>(from))); });
}

template <class T, class Write>
Tween Tween::Value(const Ref<Object>& owner, T from, T to, float seconds, Write write) {
  return Start(owner, seconds, ValueMotion<T, Write>(from, to, std::move(write)));
}

template <class Owner, class T, class Read, class Write>
Tween Tween::Change(Owner* owner, T to, float seconds, Read read, Write write) {
  // A null owner gives an empty handle, on which later calls do nothing.
  if (!owner) return {};
  return Start(owner, seconds, ChangeMotion<Owner, T, Read, Write>(owner, to, read, write));
}

}  // namespace Engine
