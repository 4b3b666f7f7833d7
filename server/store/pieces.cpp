/*
 * Cuts the outermost list or table of a JSON text into views, finds entries by key, and joins them
 * again with commas. The constructor scans once; changes then touch only the table of pieces. Both
 * the original text and those given to `Set` must outlive the object.
 */
#include "server/store/pieces.h"

namespace Server {

/// Where a text ends that begins there; the end of all when it doesn't.
static const char* EndOfText(const char* at, const char* end) {
  while (++at < end && *at != '"') at += *at == '\\';
  // A backslash as the last character moves `at` beyond the end.
  return std::min(at, end);
}

std::string_view Pieces::KeyOf(std::string_view piece) {
  const char *begin = piece.data(), *end = begin + piece.size();
  // The key keeps its opening quote but not the closing one: `"gold":5` goes by `"gold`.
  if (*begin != '{') return {begin, EndOfText(begin, end)};
  constexpr std::string_view id = "\"Id\":";
  const char* known = std::search(begin, end, id.begin(), id.end());
  begin = known == end ? std::find(begin, end, ':') + 1 : known + id.size();
  // A quoted value is skipped first, so that a comma inside it doesn't end the key.
  // `{"Id":7,"Level":2}` goes by `7`.
  return {begin, std::find(*begin == '"' ? EndOfText(begin, end) : begin, end, ',')};
}

Pieces::Pieces(std::string_view json) : first(json.front()), last(json.back()) {
  const char *end = json.data() + json.size(), *begin = json.data() + 1;
  int depth = 1;
  for (const char* at = begin; at < end; ++at) {
    const char c = *at;
    if (c == '"') at = EndOfText(at, end);
    depth += (c == '[' || c == '{') - (c == ']' || c == '}');
    // Only a comma at depth 1 or the last bracket, which brings depth to 0, ends a piece:
    // `{"a":1,"b":[2,3]}` gives two.
    if (depth > 1 || (depth == 1 && c != ',')) continue;
    if (at > begin) Add({begin, at});
    begin = at + 1;
  }
}

void Pieces::Add(std::string_view text) {
  const std::string_view key = KeyOf(text);
  places[key] = all.size();
  all.push_back({key, text});
}

std::vector<std::string_view> Pieces::Keys() const {
  std::vector<std::string_view> keys;
  for (const Piece& piece : all)
    if (!piece.text.empty()) keys.push_back(piece.key);
  return keys;
}

void Pieces::Set(std::string_view text) {
  if (auto place = places.find(KeyOf(text)); place != places.end())
    all[place->second].text = text;
  else
    Add(text);
}

bool Pieces::Remove(std::string_view key) {
  const auto place = places.find(key);
  if (place == places.end()) return false;
  // Emptied, not erased: the indexes in `places` would shift otherwise.
  all[place->second].text = {};
  places.erase(place);
  return true;
}

std::string Pieces::Json() const {
  size_t size = 2;
  for (const Piece& piece : all) size += piece.text.size() + 1;
  std::string whole;
  whole.reserve(size);
  whole += first;
  for (const Piece& piece : all)
    if (!piece.text.empty()) (whole += whole.size() > 1 ? "," : "") += piece.text;
  whole += last;
  return whole;
}

}  // namespace Server
