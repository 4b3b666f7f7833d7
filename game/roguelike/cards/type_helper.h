/*
 * Tells from reflection data whether a type is made of plain values alone, going down into records
 * field by field.
 */
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt::TypeHelper {

/// Numbers, enumerations, and records of nothing else.
inline bool IsUnmanaged(const Type& type) {
  using enum Kind;
  // A record with a `create` is refused before its fields are looked at. One without any fields
  // passes, as all_of holds for an empty list.
  if (type.kind == Record)
    return !type.create &&
           std::ranges::all_of(type.fields, [](const Field& field) { return IsUnmanaged(*field.type); });
  return type.kind == Bool || type.kind == Integer || type.kind == Float || type.kind == Enum || type.kind == Floats;
}

}  // namespace Varnholt::TypeHelper
