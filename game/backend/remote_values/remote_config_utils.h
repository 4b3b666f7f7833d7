/// Remote values arrive as texts; these read what is more than one value.
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Qov::RemoteConfigUtils {

// "4,5"; `def` when one of the pieces is no number.
std::vector<int> GetIntArray(std::string_view value, char separator, std::vector<int> def);
std::vector<float> GetFloatArray(std::string_view value, char separator, std::vector<float> def);
/// The values of a JSON object, in its order. Throws when it is none.
std::vector<std::string> GetStringArray(std::string_view value);

/// All of the value or, when it throws, nothing of it.
void ReadWhole(const Type& type, void* place, const Value& value);
/// Reads a JSON object into a record. What it lacks, or has in another shape, keeps its value with a warning.
void CastToClass(const Type& type, void* record, std::string_view json);
template <class T>
T GetObject() {
  return {};
}
template <class T>
T CastToClass(std::string_view json) {
  T record = GetObject<T>();
  CastToClass(TypeOf<T>(), &record, json);
  return record;
}
inline bool IsGenericList(const Type& oType) { return oType.kind == Kind::List; }
/// Throws when it is none of that type.
void ParseToList(const Type& type, void* list, std::string_view json);

bool IsSetDefaultRemoteValues();
void SetIsSetDefaultRemoteValues(bool value);

}  // namespace Qov::RemoteConfigUtils
