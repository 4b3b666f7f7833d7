#include "game/core/files/cache_helper.h"

#include "engine/format/number.h"
#include "engine/reflection/static.h"

namespace Varnholt::CacheHelper {

namespace {

struct Answer {
  std::any value;
  DateTime expired;
};
Static<Map<std::string, Answer>> answers;

}  // namespace

void Store(const std::string& key, std::any value, const DateTime& expired, const std::string& json) {
  (*answers)[key] = {std::move(value), expired};
  Log(Format("Save Cache {0} to {1} with value ${2}", {key, expired.ToIso(), json}));
}

const std::any* FindFresh(const std::string& key) {
  const Answer* answer = answers->Find(key);
  return answer && answer->expired >= DateTime::UtcNow() ? &answer->value : nullptr;
}

void RemoveDataAsync(const std::string& key) {
  answers->Remove(key);
  Log("Remove Cache " + key);
}

void Clear() { answers->Clear(); }

}  // namespace Varnholt::CacheHelper
