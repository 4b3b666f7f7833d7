/// JSON, read and written by the table of fields.
#pragma once
#include "engine/data/value.h"

namespace Engine {

/// What is wrong with a text or a file, and where.
struct DataError : std::runtime_error {
  using runtime_error::runtime_error;
};

Value ParseJson(std::string_view text);  // throws DataError
std::string WriteJson(const Value& value, bool indented = false);

/// Names are found whatever their case; unknown members are skipped and missing ones keep what they hold; enums are
/// read as numbers or names. Throws DataError where a value has another shape.
void FromValue(const Type& type, void* object, const Value& value);
/// All fields in their declared order, nulls too; enums as numbers.
Value ToValue(const Type& type, const void* object);

template <class T>
T FromJson(std::string_view text) {
  T result{};
  FromValue(TypeOf<T>(), &result, ParseJson(text));
  return result;
}
template <class T>
std::string ToJson(const T& object, bool indented = false) {
  return WriteJson(ToValue(TypeOf<T>(), &object), indented);
}

}  // namespace Engine
