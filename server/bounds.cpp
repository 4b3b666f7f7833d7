/*
 * Bounds what a request may bring by throwing a Refusal: ReadBody parses a body and then counts
 * its values, while ExpectKeepable measures the JSON of one profile member in bytes.
 */
#include "server/bounds.h"

#include "server/routes.h"

namespace Server {

namespace {

constexpr size_t mostValues = 250'000;  // in one request; a piece of gear has 15

// Bytes of JSON for a member of a profile.
constexpr size_t usualRoom = 256 << 10;
constexpr std::pair<std::string_view, size_t> rooms[] = {
    {"Gears", 4 << 20},
    {"Datas", 1 << 20},
    // What other players are sent.
    {"NickName", 128},
    {"Buildings", 64 << 10},
    {"ModuleDatas", 64 << 10},
    {"BridgePositions", 64 << 10},
};

// Checks the width of each container before going into it, and counts the container along with
// what it holds: {"a":[1,2]} makes 4.
size_t CountValues(const Value& value) {
  ExpectAtMost(value.Items().size() + value.Entries().size(), mostEntries);
  size_t count = 1;
  for (const Value& item : value.Items()) count += CountValues(item);
  for (const auto& [name, entry] : value.Entries()) count += CountValues(entry);
  return count;
}

}  // namespace

// An empty body reads as an empty object, which counts as one value.
Value ReadBody(std::string_view json) {
  Value body = ParseJson(json.empty() ? "{}" : json);
  ExpectAtMost(CountValues(body), mostValues);
  return body;
}

void ExpectAtMost(size_t count, size_t most) {
  if (count > most) throw Refusal("Too many at once");
}

// A member without a row in rooms gets usualRoom, 262,144 bytes; exactly that many still pass.
void ExpectKeepable(std::string_view member, std::string_view json) {
  auto room = std::ranges::find_if(rooms, [&](const auto& one) { return one.first == member; });
  if (json.size() > (room == std::end(rooms) ? usualRoom : room->second))
    throw Refusal(std::string(member) + " is too large");
}

}  // namespace Server
