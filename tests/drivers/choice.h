/// Things that people call by name, in a session or a file.
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"
#include "tests/drivers/steps.h"

namespace Varnholt {

/// The row of that name. Throws when there is none, and tells what there is to choose from.
template <class Rows, class NameOf>
auto& Chosen(Rows& rows, NameOf nameOf, std::string_view name, const std::string& what) {
  Set<std::string> others;
  std::string list;
  for (auto& row : rows) {
    const std::string its(std::invoke(nameOf, row));
    if (its == name) return row;
    if (others.Add(its)) list += (list.empty() ? "" : ", ") + its;
  }
  throw Problem("there is no " + what + " \"" + std::string(name) + "\"; take one of: " + list);
}

template <class Enum>
Enum Chosen(std::string_view name, const std::string& what) {
  return Enum(Chosen(TypeOf<Enum>().names, [](const auto& entry) { return entry.first; }, name, what).second);
}

}  // namespace Varnholt
