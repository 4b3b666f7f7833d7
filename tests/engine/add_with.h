/// Sets what only content sets.
#pragma once
#include <doctest/doctest.h>

#include "engine/data/json.h"
#include "engine/scenes/node.h"

namespace Engine {

/// `AddWith<Well>(*node, R"({"radius": 3})")`: it wakes with these fields.
template <class T>
T& AddWith(Node& node, std::string_view fields) {
  node.SetActive(false);
  T* component = node.Add<T>();
  FromValue(TypeOf<T>(), component, ParseJson(fields));
  node.SetActive(true);
  return *component;
}

template <class T>
void Link(T& component, std::string_view field, Object* target) {
  const Field* found = TypeOf<T>().FindField(field);
  REQUIRE(found);
  REQUIRE(found->type->setReference(found->In(&component), target));
}

}  // namespace Engine
