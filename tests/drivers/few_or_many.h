#pragma once
#include <cstdlib>

/// A count that is small under `./test` and big under `./test --long`.
template <class T>
T FewOrMany(T few, T many) {
  return std::getenv("LONG_TESTS") ? many : few;
}
