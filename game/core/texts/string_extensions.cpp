/*
 * Stateless conversions of texts: recasing, splitting at words or commas, hashing, Base64 and
 * reading dates, mostly by way of the engine's functions.
 */
#include "game/core/texts/string_extensions.h"

#include "engine/base/strings.h"
#include "engine/codecs/codecs.h"
#include "engine/format/number.h"

namespace Varnholt {

std::string StringExtensions::FirstCharToUpper(std::string_view input) { return TitleCase(ToLower(input)); }

std::vector<std::string> StringExtensions::SplitWords(std::string_view input) {
  std::vector<std::string> words = Engine::SplitWords(input);
  // Lower-casing must come before encoding, because case carries meaning in Base64.
  for (std::string& word : words) word = ToBase64(ToLower(word));
  return words;
}

std::vector<std::string> StringExtensions::ToList(std::string_view input) {
  std::vector<std::string> list;
  for (size_t from = 0; from <= input.size();) {
    size_t to = std::min(input.find(',', from), input.size());
    std::string_view piece = Trimmed(input.substr(from, to - from));
    // Blanks are dropped, and the first of equal pieces keeps its place: "b, a,,b" gives b and a.
    if (!piece.empty() && std::find(list.begin(), list.end(), piece) == list.end()) list.emplace_back(piece);
    from = to + 1;
  }
  return list;
}

std::string_view StringExtensions::EntryOfList(std::string_view input, int index) {
  // Each round cuts one entry off the front: "a,b,c" at 1 leaves "b,c", and at 5 stops at "c".
  // Blank entries count here, unlike in ToList, and the result is a view that needs the caller's
  // text alive.
  for (size_t comma; index > 0 && (comma = input.find(',')) != input.npos; --index) input.remove_prefix(comma + 1);
  return Trimmed(input.substr(0, input.find(',')));
}

std::string StringExtensions::MD5Hash(std::string_view input) { return ToHex(Md5(input)); }
std::string StringExtensions::Base64Encode(std::string_view input) { return ToBase64(input); }
std::string StringExtensions::Base64Decode(std::string_view input) { return FromBase64(input); }

DateTime StringExtensions::ConvertToDateTime(std::string_view input, const DateTime& def) {
  for (const char* pattern : {"M/d/yyyy H:m:s", "M/d/yyyy"})
    if (std::optional<DateTime> time = DateTime::Parse(input, pattern)) return *time;
  return DateTime::ParseIso(input).value_or(def);
}

}  // namespace Varnholt
