#include <doctest/doctest.h>

#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/reflection/type.h"
#include "tests/data/filled.h"

using namespace Varnholt;

/// What is missing in `now`, or differs there, of all that was stored.
static void FindLost(const Value& stored, const Value& now, const std::string& where, std::string& lost) {
  for (const auto& [name, value] : stored.Entries()) FindLost(value, now[name], where + "." + name, lost);
  for (size_t i = 0; i < stored.Size() && stored.IsList(); ++i)
    FindLost(stored[i], now[i], where + "[" + std::to_string(i) + "]", lost);
  if (!stored.IsTable() && !stored.IsList() && WriteJson(stored) != WriteJson(now)) lost += where + "\n";
}

/// Whoever sees this fail has renamed what phones and backends have stored under its earlier name: `FieldMarks::Name`
/// keeps that one in the files. In stored.json nothing has its default; only what was left out on purpose leaves it.
TEST_CASE("every member that was ever stored of a player is read back") {
  const Value stored = ParseJson(Files::Read("tests/data/profile/stored.json").value());
  CHECK(stored.Entries().size() > 0);
  std::string lost;
  for (const auto& [name, record] : stored.Entries()) {
    const Type* type = FindType(name);
    if (!type) {
      lost += name + "\n";
      continue;
    }
    AnyValue read(*type);
    FromValue(*type, read.Get(), record);
    FindLost(record, ToValue(*type, read.Get()), name, lost);
  }
  CHECK(lost == "");
}
