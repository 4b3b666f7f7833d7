/// What data of every shape has in common when it becomes the fields of an object.
#pragma once
#include "engine/data/value.h"

namespace Engine {

/// A fresh value of a type that is only known while the game runs.
class AnyValue {
public:
  explicit AnyValue(const Type& type) : type(type), place(::operator new(type.size)) { type.construct(place); }
  AnyValue(const AnyValue&) = delete;
  ~AnyValue() {
    type.destruct(place);
    ::operator delete(place);
  }
  void* Get() const { return place; }

private:
  const Type& type;
  void* place;
};

/// Numbers, texts, enums, vectors, rotations, colours and custom types: whatever is no container and refers to nothing.
bool IsSingle(const Type& type);
/// False, and nothing changes, when `value` has another shape or does not fit in.
bool ReadSingle(const Type& type, void* place, const Value& value);
Value WriteSingle(const Type& type, const void* place);

/// As the key of a map.
std::string KeyToText(const Type& type, const void* key);

/// Maps may also be given as two lists of one length, { keys: [...], values: [...] }.
bool IsPairOfLists(const Type& map, const Value& value);

bool SameIgnoringCase(std::string_view a, std::string_view b);

}  // namespace Engine
