/*
 * Turns the text of a remote value into a list of numbers or texts, a record or a reflected list.
 * In a separated list one bad piece makes the caller's default win as a whole, whereas JSON of the
 * wrong shape throws DataError. The record reader catches that field by field, so one bad entry
 * doesn't stop the others from being read.
 */
#include "game/backend/remote_values/remote_config_utils.h"

#include "engine/base/log.h"
#include "engine/data/convert.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"

namespace Qov::RemoteConfigUtils {

constexpr const char* isSetDefaultRemoteValues = "isSetDefaultRemoteValues";

template <class T>
static std::vector<T> Split(std::string_view value, char separator, std::vector<T> def, auto parse) {
  std::vector<T> numbers;
  // `<=` lets an empty last piece count: "4,5" gives two pieces, "4," gives "4" and "", and an
  // empty text gives one empty piece. When no separator is left, `to` is the size and `from` ends
  // one past it, which stops the loop.
  for (size_t from = 0; from <= value.size();) {
    const size_t to = std::min(value.find(separator, from), value.size());
    const auto number = parse(value.substr(from, to - from));
    if (!number) {
      Log("ex: \"" + std::string(value) + "\" is no list of numbers");
      return def;
    }
    numbers.push_back(T(*number));
    from = to + 1;
  }
  return numbers;
}

std::vector<int> GetIntArray(std::string_view value, char separator, std::vector<int> def) {
  return Split(value, separator, std::move(def), [](std::string_view piece) { return ParseInteger(piece); });
}

std::vector<float> GetFloatArray(std::string_view value, char separator, std::vector<float> def) {
  return Split(value, separator, std::move(def),
               [](std::string_view piece) { return ParseNumber(piece, Culture::Current()); });
}

std::vector<std::string> GetStringArray(std::string_view value) {
  const Value object = ParseJson(value);
  if (!object.IsTable()) throw DataError("\"" + std::string(value) + "\" is no JSON object");
  std::vector<std::string> texts;
  for (const auto& [name, entry] : object.Entries()) texts.push_back(entry.Text());
  return texts;
}

void ReadWhole(const Type& type, void* place, const Value& value) {
  if (value.IsNull() || std::ranges::any_of(value.Items(), &Value::IsNull)) throw DataError("null is no value");
  // FromValue writes into a copy that starts from the present contents, so a throw midway leaves
  // `place` as it was.
  AnyValue copy(type);
  Copy(type, copy.Get(), place);
  FromValue(type, copy.Get(), value);
  Copy(type, place, copy.Get());
}

void CastToClass(const Type& type, void* record, std::string_view json) {
  const Value object = ParseJson(json);
  // The try stands inside the loop, and a missing entry throws as well, so that both cases end in
  // the same warning and the next field goes on.
  for (const Field& field : type.fields) try {
      const Value* entry = object.Find(field.name);
      if (!entry) throw DataError("it is missing");
      ReadWhole(*field.type, field.In(record), *entry);
    } catch (const DataError& error) {
      LogWarning("RemoteConfig dont have Key " + field.name + " on " + type.name + " \n " + error.what());
    }
}

void ParseToList(const Type& type, void* list, std::string_view json) { ReadWhole(type, list, ParseJson(json)); }

bool IsSetDefaultRemoteValues() { return Preferences::GetInt(isSetDefaultRemoteValues) == 1; }
void SetIsSetDefaultRemoteValues(bool value) { Preferences::SetInt(isSetDefaultRemoteValues, value); }

}  // namespace Qov::RemoteConfigUtils
