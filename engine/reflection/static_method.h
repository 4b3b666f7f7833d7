/// Include it where METHODS names a static function.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

// The case for plain function pointers, which is what the address of a static member function is.
// Call takes an object like the others but ignores it, and drops the result.
template <class Result, class... Arguments, Result (*function)(Arguments...)>
struct MethodCall<function> {
  static void Call(Object*, void* const* arguments) {
    [&]<size_t... i>(std::index_sequence<i...>) {
      (void)function(*static_cast<std::decay_t<Arguments>*>(arguments[i])...);
    }(std::index_sequence_for<Arguments...>());
  }
  static Method Describe(std::string name) {
    return {std::move(name), {&TypeOf<std::decay_t<Arguments>>()...}, {}, &Call};
  }
};

}  // namespace Engine
