/*
 * Shortens an amount by dividing it by 1000 until it is below 1000, counting the divisions to pick
 * the suffix. Digits are cut off rather than rounded up, so a player never sees more than he has.
 */
#include "game/data/money_format.h"

#include "engine/format/number.h"

namespace Varnholt::MoneyFormat {

constexpr int lastSuffix = 56;  // "bz"

/// "", "k", "M", "B", "T", "aa" to "az", "ba" to "bz"
static std::string Suffix(int thousands) {
  constexpr const char* words[] = {"", "k", "M", "B", "T"};
  if (thousands < 5) return words[thousands];
  // Two letters count in base 26 from 5 on: 5 is "aa", 30 is "az", 31 is "ba".
  return {char('a' + (thousands - 5) / 26), char('a' + (thousands - 5) % 26)};
}

static std::string Shorten(float value, bool isLarge, std::string_view format) {
  int thousands = 0;
  // 1999 becomes floor(19.99) / 10 = 1.9, so "1.9k"; 1000000 passes twice, by 1000 to 1, so "1M".
  // The bound also ends the loop for an infinite value.
  for (; isLarge && thousands < lastSuffix; isLarge = value >= 1000) {
    value = std::floor(value / 100) / 10;
    ++thousands;
  }
  return FormatNumber(value, value == std::floor(value) ? "F0" : format) + Suffix(thousands);
}

std::string FormatMoney(int score, std::string_view format) { return Shorten(float(score), score >= 1000, format); }
std::string FormatMoney(float score, std::string_view format) { return Shorten(score, score >= 1000, format); }

}  // namespace Varnholt::MoneyFormat
