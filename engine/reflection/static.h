/// Whatever lives as long as the program, declared so that a test can set all of it back to a fresh start.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class AnyStatic {
public:
  /// Every one of them as it was before the program did anything.
  static void ResetAll();

protected:
  explicit AnyStatic(void (*reset)(AnyStatic&));
};

/// `static inline Static<T> table;` then `table->...`
template <class T>
class Static : AnyStatic {
public:
  Static() : AnyStatic([](AnyStatic& self) { static_cast<Static&>(self).value.emplace(); }), value(std::in_place) {}
  T* operator->() { return &*value; }
  T& operator*() { return *value; }
  Static& operator=(T other) {
    *value = std::move(other);
    return *this;
  }

private:
  std::optional<T> value;
};

}  // namespace Engine
