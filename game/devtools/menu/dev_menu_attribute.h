#pragma once
#include "engine/input/keys.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(DevAccessType, Developer, Tester)

/// How the developer menu shows a method.
struct DevMenuAttribute {
  Key Shortcut = Key::None;  // runs the method when it takes no arguments
  DevAccessType Access = DevAccessType::Developer;
  std::string_view Group = "Default";
};

/// A method that carries one. Its class names it in METHODS too.
struct TaggedMethod {
  std::string_view type, name;
  DevMenuAttribute attribute;

  static std::span<const TaggedMethod> All();
};

}  // namespace Varnholt
