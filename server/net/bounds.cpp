#include "server/net/bounds.h"

#include "server/net/routes.h"

namespace Server {

namespace {

constexpr size_t mostValues = 250'000;  // in one request; a piece of gear has 15

// Bytes of JSON for a member of a profile.
constexpr size_t usualRoom = 64 << 10;
constexpr std::pair<std::string_view, size_t> rooms[] = {
    {"Gears", 4 << 20}, {"GearUses", 512 << 10}, {"Gains", 256 << 10},
    {"Datas", 1 << 20}, {"NickName", 128},  // other players are sent it
};

/// Told from the text: once they are read, they take forty times its room. An empty list or table counts twice.
size_t CountValues(std::string_view json) {
  size_t count = 1;
  bool isInText = false;
  for (size_t i = 0; i < json.size(); ++i) {
    const char c = json[i];
    if (c == '\\') ++i;
    if (c == '"') isInText = !isInText;
    count += !isInText && (c == ',' || c == '[' || c == '{');
  }
  return count;
}

void ExpectShortLists(const Value& value) {
  ExpectAtMost(value.Items().size() + value.Entries().size(), mostEntries);
  for (const Value& item : value.Items()) ExpectShortLists(item);
  for (const auto& [name, entry] : value.Entries()) ExpectShortLists(entry);
}

}  // namespace

Value ReadBody(std::string_view json) {
  ExpectAtMost(CountValues(json), mostValues);
  Value body = ParseJson(json.empty() ? "{}" : json);
  ExpectShortLists(body);
  return body;
}

void ExpectAtMost(size_t count, size_t most) {
  if (count > most) throw Refusal("Too many at once");
}

void ExpectKeepable(std::string_view member, std::string_view json) {
  auto room = std::ranges::find_if(rooms, [&](const auto& one) { return one.first == member; });
  if (json.size() > (room == std::end(rooms) ? usualRoom : room->second))
    throw Refusal(std::string(member) + " is too large");
}

}  // namespace Server
