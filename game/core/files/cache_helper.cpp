/*
 * Keeps answers in memory by name, each with its expiry, and counts how often an entry was set or
 * removed. TryToGetAsync notes that count before it fetches, and stores the result only if it is
 * the same afterwards.
 */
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
Static<Map<std::string, int>> editions;  // of each entry by itself
Static<int> clearings;

}  // namespace

void Store(const std::string& name, std::any value, const DateTime& expired, const std::string& json) {
  (*answers)[name] = {std::move(value), expired};
  Log(Format("Save Cache {0} to {1} with value ${2}", {name, expired.ToIso(), json}));
}

const std::any* FindFresh(const std::string& name) {
  const Answer* answer = answers->Find(name);
  // The pointer leads into the map, so use it before the entry changes.
  return answer && answer->expired >= DateTime::UtcNow() ? &answer->value : nullptr;
}

// Both numbers only grow, so a clearing can't bring back an older sum: 2 clearings and 3 changes
// make 5, and Clear makes it 6.
int Edition(const std::string& name) { return *clearings + editions->Get(name); }
void BeginEdition(const std::string& name) { ++(*editions)[name]; }

void Remove(const std::string& name) {
  BeginEdition(name);
  answers->Remove(name);
  Log("Remove Cache " + name);
}

void Clear() {
  ++*clearings;
  answers->Clear();
}

}  // namespace Varnholt::CacheHelper
