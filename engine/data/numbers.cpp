/*
 * Turns text into float and double through the C library, with one shared reader that holds the
 * rules for both.
 */
#include "engine/data/numbers.h"

#include <cerrno>
#include <clocale>
#include <cmath>
#include <cstdlib>

namespace Engine {

// Not all standard libraries have std::from_chars for these. What these functions take besides, it doesn't.
template <class T, T (*read)(const char*, char**, locale_t)>
static std::optional<T> ReadFraction(std::string_view text) {
  // Made once and kept; the plain locale fixes the point as decimal sign, so "1.5" reads alike on
  // a device that writes "1,5".
  static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
  if (text.starts_with('+')) text.remove_prefix(1);
  const bool isPadded = text.empty() || text[0] == '+' || std::isspace(uint8_t(text[0]));
  const bool isHexadecimal = text.find_first_of("xX") != text.npos;
  if (isPadded || isHexadecimal) return std::nullopt;

  const std::string word(text);
  char* end = nullptr;
  errno = 0;
  const T number = read(word.c_str(), &end, plain);
  // ERANGE can also come for tiny numbers that a double still holds: 1e-310 passes, 1e999 and
  // 1e-999 don't.
  const bool fits = errno != ERANGE || (number != 0 && std::isfinite(number));
  return fits && end == word.c_str() + word.size() ? std::optional(number) : std::nullopt;
}

template <>
std::optional<float> TextToNumber(std::string_view text) {
  return ReadFraction<float, strtof_l>(text);
}
template <>
std::optional<double> TextToNumber(std::string_view text) {
  return ReadFraction<double, strtod_l>(text);
}

}  // namespace Engine
