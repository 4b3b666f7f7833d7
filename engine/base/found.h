/// A list whose memory is used again by the next one of its kind.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

template <class T>
class Found : public std::vector<T> {
public:
  Found() {
    if (spare.empty()) return;
    this->swap(spare.back());
    spare.pop_back();
  }
  Found(Found&& other) noexcept : std::vector<T>(std::move(other)) {}
  Found& operator=(Found&& other) noexcept {
    this->swap(other);
    return *this;
  }
  ~Found() {
    if (this->capacity() == 0) return;
    this->clear();
    spare.push_back(std::move(*this));
  }

private:
  static inline std::vector<std::vector<T>> spare;
};

}  // namespace Engine
