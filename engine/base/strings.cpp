/*
 * Splits, trims and substitutes in plain texts; no function keeps state.
 */
#include "engine/base/strings.h"

namespace Engine {

std::vector<std::string> Words(std::string_view text) {
  std::vector<std::string> words;
  for (size_t at = 0; at < text.size();) {
    // The last word has no blank after it, so npos becomes the size.
    size_t end = std::min(text.find(' ', at), text.size());
    if (end > at) words.emplace_back(text.substr(at, end - at));
    at = end + 1;
  }
  return words;
}

std::string_view Trimmed(std::string_view text) {
  constexpr const char* space = " \t\n\v\f\r";
  text.remove_prefix(std::min(text.find_first_not_of(space), text.size()));
  // Of blanks alone nothing is left: npos + 1 wraps to 0.
  return text.substr(0, text.find_last_not_of(space) + 1);
}

std::string ReplaceAll(std::string text, std::string_view from, std::string_view to) {
  // Goes on behind what was put in, so "a" to "aa" ends.
  for (size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
    text.replace(at, from.size(), to);
  return text;
}

}  // namespace Engine
