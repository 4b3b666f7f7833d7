/*
 * Builds random texts by drawing characters one at a time from an allowed set. The public
 * functions differ in the set, the length and the source of randomness they hand to `RandomText`.
 */
#include "game/core/helpers/random_helper.h"

namespace Varnholt::RandomHelper {

// A length of zero or less gives an empty text; `allowed` must not be empty otherwise.
static std::string RandomText(RandomSource& random, std::string_view allowed, int length) {
  std::string text;
  while (length-- > 0) text += allowed[random.Below(int(allowed.size()))];
  return text;
}

std::string RandomNumberStringLength(int length) {
  RandomSource random;
  return RandomText(random, "0123456789", length);
}

std::string RandomStringWithLength(int length) {
  RandomSource random;
  return RandomText(random, "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz#@$^*()", length);
}

std::vector<std::string> NextStrings(RandomSource& random, std::string_view allowedChars, std::pair<int, int> lengths,
                                     int count) {
  std::vector<std::string> texts;
  while (int(texts.size()) < count) {
    // `Int` leaves out its upper end, so 1 is added to include the longest length.
    std::string text = RandomText(random, allowedChars, random.Int(lengths.first, lengths.second + 1));
    if (std::find(texts.begin(), texts.end(), text) == texts.end()) texts.push_back(std::move(text));
  }
  return texts;
}

}  // namespace Varnholt::RandomHelper
