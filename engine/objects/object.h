/// References to things that come and go, and what keeps their memory readable while somebody is still in the middle
/// of using them.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct MissingObject : std::runtime_error {
  using runtime_error::runtime_error;
};

class Object;

/// What an object and all references to it share. Outlives the object.
struct Life {
  bool exists = true;      // false as soon as it is destroyed
  bool usable = true;      // false after the last hook of the flush that took it
  uint16_t waking = 0;     // grows at every activation, see Object::LifeNumber
  int references = 1;      // the object itself and every Ref
  int coroutines = 0;      // running member coroutines, which still read the object's fields
  Object* twin = nullptr;  // while a tree is copied: the object's own copy
};

/// Base of everything that can be destroyed while others still refer to it.
class Object {
public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  /// False from the moment it is destroyed, although `this` stays readable in its own hooks, routines and tasks.
  bool IsAlive() const { return life->exists; }
  /// Grows at every activation: compare it after a wait to see whether a pooled object was used anew meanwhile.
  int LifeNumber() const { return life->waking; }

protected:
  Life* life;

private:
  template <class T>
  friend class Ref;
  friend class Pin;
  friend class World;
  friend class AssetStore;
  static void Drop(Life* life) {
    if (life && --life->references == 0) Free(life);
  }
  static void Free(Life* life);
};

/// A reference to an object or to an interface of it. Tests false once the object is destroyed; whoever is in the
/// middle of something may still use it until the frame's flush, then use throws. Testing one is safe for ever.
template <class T>
class Ref {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : target(target) {
    if (!target) return;
    if constexpr (std::is_base_of_v<Object, T>)
      life = static_cast<const Object*>(target)->life;
    else
      life = dynamic_cast<const Object&>(*target).life;
    ++life->references;
  }
  template <class Derived>
    requires(!std::is_same_v<Derived, T> && std::is_convertible_v<Derived*, T*>)
  Ref(const Ref<Derived>& other) : target(other.target), life(other.life) {
    if (life) ++life->references;
  }
  Ref(const Ref& other) : target(other.target), life(other.life) {
    if (life) ++life->references;
  }
  Ref(Ref&& other) noexcept : target(std::exchange(other.target, nullptr)), life(std::exchange(other.life, nullptr)) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(target, other.target);
    std::swap(life, other.life);
    return *this;
  }
  ~Ref() { Object::Drop(life); }

  explicit operator bool() const { return life && life->exists; }
  T* operator->() const {
    if (!life || !life->usable) throw MissingObject("used an object that no longer exists");
    return target;
  }
  T& operator*() const { return *operator->(); }
  /// For use at once, never to keep: none when the object is destroyed.
  T* Get() const { return life && life->exists ? target : nullptr; }

  /// Never referred to anything; a destroyed object is not none.
  bool IsNone() const { return !life; }
  /// The same object, even after it is gone, so that lists can still drop it.
  friend bool operator==(const Ref& a, const Ref& b) { return a.life == b.life; }
  friend bool operator==(const Ref& a, const T* b) { return b ? a.target == b && a.life && a.life->usable : !a.life; }

private:
  template <class>
  friend class Ref;
  friend struct std::hash<Ref>;

  T* target = nullptr;
  Life* life = nullptr;
};

/// Held by the frame of a member coroutine: keeps the memory of its object.
class Pin {
public:
  Pin() = default;
  explicit Pin(const Object& object) : life(object.life) { ++life->coroutines, ++life->references; }
  Pin(const Pin&) = delete;
  ~Pin() {
    if (life) --life->coroutines, Object::Drop(life);
  }

private:
  Life* life = nullptr;
};

}  // namespace Engine

template <class T>
struct std::hash<Engine::Ref<T>> {
  size_t operator()(const Engine::Ref<T>& ref) const { return std::hash<void*>()(ref.life); }
};
