/*
 * Spoils data in ways that a seed decides, either as bare bytes or as a tree of JSON values. For a
 * tree, a harm is drawn, the places that can suffer it are gathered by path, and one of them is
 * changed. Records kept as text inside a record are parsed, harmed and written back by the same
 * way. Readable repeats this on copies and keeps those that the type can still be read from. All
 * draws come from one generator, so the order of calls is part of the result.
 */
#include "tests/drivers/damager.h"

#include <map>

#include "engine/data/convert.h"
#include "tests/drivers/choice.h"

namespace Varnholt {

namespace {

using Harm = Damager::Harm;

constexpr size_t mostHarms = 3, readableHarms = 8, triesForReadable = 200, longestPiece = 40;

bool IsRecordInText(const Value& value) { return value.IsText() && value.Text().starts_with("{\""); }

// A record in a text can take whatever harm there is, since Do hands it on to the inside. Entries
// of a list have a path that ends in "/", hence "Ids/" for the numbers in a list of ids.
bool CanSuffer(Harm harm, const Value& value, std::string_view path) {
  if (IsRecordInText(value)) return true;
  const bool isId = path.ends_with("Id") || path.ends_with("id") || path.ends_with("Ids/");
  return harm == Harm::Drop         ? (value.IsTable() || value.IsList()) && value.Size() > 0
         : harm == Harm::UnknownId  ? isId && (value.IsNumber() || value.IsNull())
         : harm == Harm::HugeNumber ? value.IsNumber()
                                    : true;
}

/// All entries of a list share one path: a long list gets no more harm than a single number.
using PlacesByPath = std::map<std::string, std::vector<Value*>>;

// {"a":[1,2]} has the paths "", ".a" and ".a/", the last with two places. The pointers lead into
// the tree itself and hold only until it is changed.
void FindPlaces(Harm harm, Value& value, const std::string& path, PlacesByPath& places) {
  if (CanSuffer(harm, value, path)) places[path].push_back(&value);
  if (value.IsList())
    for (Value& item : value.MakeList()) FindPlaces(harm, item, path + "/", places);
  if (value.IsTable())
    for (auto& [name, member] : value.MakeTable()) FindPlaces(harm, member, path + "." + name, places);
}

}  // namespace

std::string Damager::To(std::string_view json) {
  // The text must be JSON, or the half of the draws that parse it throw DataError.
  return Below(2) ? Bytes(std::string(json)) : WriteJson(Members(ParseJson(json)));
}

std::string Damager::Bytes(std::string text) {
  static const std::string strange[] = {"1e999",
                                        "99999999999999999999999",
                                        "\xff",
                                        "\"\\ud800\"",
                                        std::string(9000, '['),
                                        std::string(9000, '9'),
                                        std::string(300, '[') + std::string(300, ']')};
  // Below(0) would divide by zero.
  if (text.empty()) return text;
  const size_t place = Below(text.size());
  const size_t colon = text.find(':', place), end = text.find_first_of(",}]\r", colon);
  // The sixth way needs a colon behind the place and an end of its value; without either, `end` is
  // npos and only five are drawn. In {"a":12,"b":3} with place 2, the colon is at 4 and the end at
  // 7, so the two bytes of 12 are replaced.
  switch (Below(end == text.npos ? 5 : 6)) {
    case 0:
      return text.substr(0, place);
    case 1:
      text[place] = char(text[place] ^ 1 << Below(8));
      return text;
    case 2:
      return text.erase(place, 1 + Below(longestPiece));
    case 3:
      return text.insert(place, text.substr(Below(text.size()), longestPiece));
    case 4:
      return text.insert(place, Any(strange));
    default:  // the value of a member
      return text.replace(colon + 1, end - colon - 1, Any(strange));
  }
}

Value Damager::Members(Value record) {
  constexpr Harm harms[] = {Harm::Drop, Harm::SwapType, Harm::UnknownId, Harm::HugeNumber};
  // One to three times, each with a new harm; one that finds no place is lost, so the record may
  // come back as it was.
  for (size_t times = 1 + Below(mostHarms); times > 0; --times) Do(Any(harms), record);
  return record;
}

void Damager::Do(Harm harm, Value& record) {
  static const Value ofEveryType[] = {Value(), true, -1, 0.5, "", "text", Value::List(), Value::Table()};
  static const Value unknownIds[] = {0, -1, 777, 9999, 987'654};
  static const Value hugeNumbers[] = {INT32_MAX, INT32_MIN, 2'000'000'000, 1'000'000, -1'000'000, INT64_MAX, 1e300};
  PlacesByPath places;
  FindPlaces(harm, record, "", places);
  if (places.empty()) return;
  // First a path is drawn, then one of its places, so that long lists don't draw all the harm to
  // themselves.
  Value& place = *Any(std::next(places.begin(), long(Below(places.size())))->second);
  if (IsRecordInText(place)) try {
      Value inner = ParseJson(place.Text());
      Do(harm, inner);
      place = WriteJson(inner);
      return;
    } catch (const DataError&) {  // it only looked like one
      return;
    }
  // CanSuffer lets no empty list or table through to here, which Below needs. A list of 5 keeps
  // its first 0 to 4 entries; a table loses one member.
  if (harm == Harm::Drop && place.IsList())
    place.MakeList().resize(Below(place.Size()));
  else if (harm == Harm::Drop)
    place.MakeTable().erase(place.MakeTable().begin() + long(Below(place.Size())));
  else if (harm == Harm::SwapType)
    for (const std::string before = WriteJson(place); WriteJson(place) == before;) place = Any(ofEveryType);
  else
    place = harm == Harm::UnknownId ? Any(unknownIds) : Any(hugeNumbers);
}

void Damager::Readable(const Type& type, const void* record, void* damaged, std::string_view member) {
  Value whole = ToValue(type, record);
  // Called for its exception alone: a misspelt member would otherwise be added by Set.
  if (!member.empty()) Chosen(whole.Entries(), [](const auto& entry) { return entry.first; }, member, "member");
  // Harms pile up: a round that can still be read becomes the start of the next, and one that
  // can't is thrown away but counts as a try. So it ends after 8 good rounds or 200 tries, and
  // with no good one the record comes out unharmed.
  for (size_t done = 0, tries = 0; done < readableHarms && tries < triesForReadable; ++tries) try {
      Value next = whole;
      Value& part = member.empty() ? next : next.Set(member);
      part = Members(part);
      if (!next.IsTable()) continue;
      FromValue(type, AnyValue(type).Get(), next);
      whole = std::move(next);
      ++done;
    } catch (const DataError&) {
    }
  FromValue(type, damaged, whole);
}

}  // namespace Varnholt
