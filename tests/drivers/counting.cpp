/*
 * Finds a 1 before a plural by the endings of words, without a dictionary. One pass over the text
 * looks for a bracketed ending and for a 1 that stands alone, whose next word is held against the
 * endings of the language. The first misfit ends the search and is returned.
 */
#include "tests/drivers/counting.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>
#include <vector>

namespace {

/// How words end that mean many. None: they never change.
struct Counting {
  std::string_view language;
  std::vector<std::string_view> endings;
  bool onlyCapitals = false;  // as nouns are written
};
const std::vector<Counting> ways{{"EN", {"s"}},
                                 {"Vietnamese", {}},
                                 {"Russian", {"ов", "ев", "ей"}},
                                 {"German", {"en", "age", "eile", "eine", "erne"}, true},
                                 {"French", {"s", "x"}},
                                 {"Spanish", {"s"}},
                                 {"Portuguese", {"s"}},
                                 {"Indonesian", {}}};
constexpr std::string_view alsoForOne[] = {"fois", "héros"};
// Keeps out words like "is" and "was". Cyrillic letters take two bytes each, so two of them are
// enough.
constexpr size_t shortestNoun = 4;  // bytes; the others are none
constexpr size_t longestEnding = 3;

// In a signed char the bytes of UTF-8 beyond ASCII are negative; they count as letters, so "é"
// doesn't end a word.
bool IsLetter(char sign) { return std::isalpha(static_cast<unsigned char>(sign)) || sign < 0; }
size_t EndOfWord(std::string_view text, size_t at) {
  while (at < text.size() && IsLetter(text[at])) ++at;
  return at;
}

bool MeansMany(std::string_view word, const Counting& way) {
  return word.size() >= shortestNoun && !std::ranges::count(alsoForOne, word) &&
         (!way.onlyCapitals || !std::islower(static_cast<unsigned char>(word[0]))) &&
         std::ranges::any_of(way.endings, [&](std::string_view ending) { return word.ends_with(ending); });
}

/// "day(s)", "Tag(e)".
bool HasOpenEnding(std::string_view text, size_t bracket) {
  const size_t end = EndOfWord(text, bracket + 1);
  // In "day(s)" the bracket is at 3 and the ending stops at 5, where the closing one must be.
  // "Level (max)" passes because of its space.
  return bracket > 0 && IsLetter(text[bracket - 1]) && end > bracket + 1 && end <= bracket + 1 + longestEnding &&
         text.substr(end).starts_with(')');
}

}  // namespace

std::string UnfittingNumber(std::string_view text, std::string_view language) {
  const auto way = std::ranges::find(ways, language, &Counting::language);
  if (way == ways.end()) throw std::out_of_range("counting.cpp doesn't say how one counts in " + std::string(language));
  for (size_t at = 0; at < text.size(); ++at) {
    if (text[at] == '(' && HasOpenEnding(text, at)) return std::string(text.substr(at - 1));
    // "21 days" and "0.1 days" pass, as no space stands before their 1.
    if (!text.substr(at).starts_with("1 ") || (at > 0 && !std::isspace(static_cast<unsigned char>(text[at - 1]))))
      continue;
    const std::string_view word = text.substr(at + 2, EndOfWord(text, at + 2) - at - 2);
    if (MeansMany(word, *way)) return "1 " + std::string(word);
  }
  return "";
}
