/// An id that is like no other in the world: "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10".
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

struct Guid {
  std::array<uint8_t, 16> bytes{};

  static Guid New();
  bool IsEmpty() const { return *this == Guid(); }
  bool operator==(const Guid&) const = default;
};

/// 32 lower-case digits in five groups; upper case is read too.
template <>
struct TextForm<Guid> {
  static std::string ToText(const Guid& guid);
  static bool FromText(Guid& guid, std::string_view text);
};

}  // namespace Engine

template <>
struct std::hash<Engine::Guid> {
  size_t operator()(const Engine::Guid& guid) const {
    size_t part;
    std::memcpy(&part, &guid.bytes[8], sizeof(part));
    return part;
  }
};
