/*
 * Turns numbers into text and back, and handles versions and UTF-8 letters besides. Formatting
 * works on strings of decimal digits: Fixed rounds them, FormatNumber and ByPicture pad and group
 * them with '.' as the point, and Localized puts in the signs of the culture last. Format fills
 * numbered places and hands their patterns on to FormatNumber. The letter functions share
 * EachLetter, which decodes UTF-8, and one locale that tells letters from other signs.
 */
#include "engine/format/number.h"

#include <charconv>
#include <clocale>
#include <cwctype>

#include "engine/base/strings.h"
#include "engine/data/numbers.h"
#include "engine/reflection/static.h"

namespace Engine {

// ---- cultures

const Culture Culture::invariant;
static Static<Culture> current;
const Culture& Culture::Current() { return *current; }
void Culture::SetCurrent(Culture culture) { *current = culture; }

// Only the first two letters count, so "de-AT" is read as "de"; a language in neither list gets
// the defaults, '.' and ','.
Culture Culture::OfLanguage(std::string_view language) {
  std::string two(language.substr(0, 2));
  for (const char* comma : {"de", "es", "it", "pt", "id", "vi", "tr", "nl", "da", "el"})
    if (two == comma) return {',', '.'};
  for (const char* space : {"fr", "ru", "uk", "pl", "cs", "sv", "fi", "nb", "no"})
    if (two == space) return {',', ' '};
  return {};
}

template <class T>
static std::string Shortest(T number, const Culture& culture) {
  std::string text = NumberToText(number);
  std::replace(text.begin(), text.end(), '.', culture.decimal);
  return text;
}
std::string ToText(float number, const Culture& culture) { return Shortest(number, culture); }
std::string ToText(double number, const Culture& culture) { return Shortest(number, culture); }

// ---- patterns

/// The digits of a number with so many decimals; halves go away from zero, as they are written.
static std::string Fixed(double number, int decimals) {
  // Fixed notation needs up to 309 digits before the point, and over 300 places behind it for the
  // tiniest values; 400 holds any finite double.
  char buffer[400];
  // The shortest text first: 2.675 is meant as 2.675, not as the binary number just below it.
  auto end = std::to_chars(buffer, buffer + sizeof(buffer), number, std::chars_format::fixed).ptr;
  std::string digits(buffer, end);
  size_t point = digits.find('.');
  if (point == digits.npos) point = digits.size(), digits += '.';
  if (digits.size() > point + 1 + decimals) {
    bool up = digits[point + 1 + decimals] >= '5';
    digits.resize(point + 1 + decimals);
    // Carries to the left over nines: 9.995 with two decimals is cut to 9.99, turns to 0.00 with
    // `up` still set, and gets its 1 in front: 10.00.
    for (size_t i = digits.size(); up && i-- > 0;) {
      if (digits[i] == '.') continue;
      up = digits[i] == '9';
      digits[i] = up ? '0' : char(digits[i] + 1);
    }
    if (up) digits.insert(0, 1, '1');
  }
  point = digits.find('.');
  digits.resize(point + 1 + decimals, '0');
  if (decimals == 0) digits.pop_back();
  return digits;
}

// Goes from the point to the left, so 1234567.5 gets separators at 4 and then at 1. It must run
// before a minus is put in front, which would count as a digit. A '.' goes in as '\1', since '.'
// still means the decimal point here.
static void AddGroups(std::string& digits, char group) {
  if (!group) return;
  size_t end = std::min(digits.find('.'), digits.size());
  while (end > 3) digits.insert(end -= 3, 1, group == '.' ? '\1' : group);
}

static std::string Localized(std::string digits, const Culture& culture) {
  // The order matters: in German "1\1234.5" becomes "1\1234,5" and then "1.234,5". The other way
  // round, the separators would turn into commas too.
  std::replace(digits.begin(), digits.end(), '.', culture.decimal);
  std::replace(digits.begin(), digits.end(), '\1', '.');
  return digits;
}

// Asked after rounding, so that -0.001 with two decimals becomes "0.00" without a minus.
static bool IsZero(const std::string& digits) { return digits.find_first_of("123456789") == digits.npos; }

/// "00.00", "0.##", "0.0%": digits that must be there, digits that may, and signs written as they are.
static std::string ByPicture(double number, std::string_view picture, const Culture& culture) {
  std::string before, after;
  // `whole` is the least count of digits before the point, from the first '0' on: 2 for "#00".
  // `needed` is the place of the last '0' behind it and `decimals` counts the places there: 1 and
  // 2 for "0.0#".
  int whole = 0, needed = 0, decimals = 0;
  bool inNumber = false, behindPoint = false, groups = false;
  for (size_t i = 0; i < picture.size(); ++i) {
    char c = picture[i];
    if (c == '0' || c == '#') {
      inNumber = true;
      if (behindPoint)
        ++decimals, needed = c == '0' ? decimals : needed;
      else
        whole += c == '0' || whole > 0;
    } else if (c == '.' && !behindPoint) {
      inNumber = behindPoint = true;
    } else if (c == ',' && inNumber && !behindPoint) {
      groups = true;
    } else {
      // `%` is looked at before the backslash is resolved, so an escaped one is written without
      // multiplying.
      if (c == '%') number *= 100;
      if (c == '\\' && i + 1 < picture.size()) c = picture[++i];
      (inNumber ? after : before) += c;
    }
  }
  std::string digits = Fixed(std::abs(number), decimals);
  // Drops zeros that the picture does not ask for: with "0.##", 1.5 goes from "1.50" to "1.5", and
  // 2 from "2.00" over "2." to "2".
  if (decimals > 0) {
    size_t point = digits.find('.');
    while (digits.size() > point + 1 + needed && digits.back() == '0') digits.pop_back();
    if (digits.back() == '.') digits.pop_back();
  }
  size_t wholeDigits = std::min(digits.find('.'), digits.size());
  if (wholeDigits < size_t(whole)) digits.insert(0, whole - wholeDigits, '0');
  if (whole == 0 && digits[0] == '0' && digits.size() > 1) digits.erase(0, 1);
  bool minus = number < 0 && !IsZero(digits);
  if (groups) AddGroups(digits, culture.group);
  return (minus ? "-" : "") + before + Localized(digits, culture) + after;
}

std::string FormatNumber(double number, std::string_view pattern, const Culture& culture) {
  if (!std::isfinite(number)) return std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
  if (pattern.empty()) return ToText(number, culture);
  char kind = char(std::toupper(pattern[0]));
  std::optional<int64_t> digits = pattern.size() == 1 ? std::optional<int64_t>() : ParseInteger(pattern.substr(1));
  if ((kind != 'D' && kind != 'F' && kind != 'N') || (pattern.size() > 1 && !digits))
    return ByPicture(number, pattern, culture);
  // Without a count, D means at least one digit, F and N two decimals. D rounds to a whole number
  // first: 4.5 by "D2" gives "05".
  int count = int(std::clamp<int64_t>(digits.value_or(kind == 'D' ? 1 : 2), 0, 99));
  std::string text = Fixed(std::abs(number), kind == 'D' ? 0 : count);
  if (kind == 'D' && text.size() < size_t(count)) text.insert(0, count - text.size(), '0');
  bool minus = number < 0 && !IsZero(text);
  if (kind == 'N') AddGroups(text, culture.group);
  return (minus ? "-" : "") + Localized(text, culture);
}

std::string Format(std::string_view pattern, std::initializer_list<FormatArgument> arguments, const Culture& culture) {
  std::string text;
  for (size_t i = 0; i < pattern.size(); ++i) {
    char c = pattern[i];
    if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
      text += pattern[i++];
      continue;
    }
    size_t end = c == '{' ? pattern.find('}', i) : pattern.npos;
    if (end == pattern.npos) {
      text += c;
      continue;
    }
    std::string_view place = pattern.substr(i + 1, end - i - 1);
    size_t colon = std::min(place.find(':'), place.size());
    std::optional<int64_t> index = ParseInteger(place.substr(0, colon));
    if (!index || *index < 0 || size_t(*index) >= arguments.size()) {
      // Only the brace is written; the rest follows as plain text in the next rounds, which leaves
      // the place as it was.
      text += c;
      continue;
    }
    const FormatArgument& argument = arguments.begin()[*index];
    // A pattern counts only for numbers. Whole numbers without one use their ready text, which
    // stays exact above 2^53, where the double in `number` may not.
    if (argument.number && colon < place.size())
      text += FormatNumber(*argument.number, place.substr(colon + 1), culture);
    else
      text += argument.decimals ? argument.decimals(*argument.number, culture) : argument.text;
    i = end;
  }
  return text;
}

// ---- reading

std::optional<double> ParseNumber(std::string_view text, const Culture& culture) {
  std::string plain(Trimmed(text));
  // Separators go first: in German "1.234,5" becomes "1234,5" and then "1234.5". Afterwards they
  // could not be told from the point.
  std::erase(plain, culture.group);
  std::replace(plain.begin(), plain.end(), culture.decimal, '.');
  std::optional<double> number = TextToNumber<double>(plain);
  return number && std::isfinite(*number) ? number : std::nullopt;
}

std::optional<int64_t> ParseInteger(std::string_view text) { return TextToNumber<int64_t>(Trimmed(text)); }

std::optional<Version> Version::Parse(std::string_view text) {
  Version version;
  size_t count = 0;
  // `<=` lets an empty part after a last point be seen and refused: "1.2." has a third part that
  // is no number. Without such a point, `start` ends one past the size.
  for (size_t start = 0; start <= text.size(); ++count) {
    size_t end = std::min(text.find('.', start), text.size());
    std::optional<int64_t> part = ParseInteger(text.substr(start, end - start));
    // The check for a fifth part comes before the write, which would go past the end of `parts`.
    if (count == 4 || !part || *part < 0 || *part > INT32_MAX) return std::nullopt;
    version.parts[count] = int(*part);
    start = end + 1;
  }
  return count >= 2 ? std::optional(version) : std::nullopt;
}

std::string Version::ToText() const {
  std::string text;
  for (int part : parts)
    if (part >= 0) text += (text.empty() ? "" : ".") + std::to_string(part);
  return text;
}

// ---- letters

static locale_t Letters() {
  // Made once and kept. Its rules do not depend on the language of the device, so "i" becomes "I"
  // on a Turkish one too.
  static locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  return letters;
}

/// Calls `visit` with the bytes of each letter and its number; broken bytes come one by one as 0.
static void EachLetter(std::string_view text, auto&& visit) {
  for (size_t i = 0; i < text.size();) {
    auto lead = static_cast<unsigned char>(text[i]);
    size_t length = lead < 0x80 ? 1 : lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : lead >= 0xC0 ? 2 : 0;
    bool isWhole = length > 0 && i + length <= text.size();
    if (!isWhole) length = 1;
    // Masks the length bits away; each further byte then adds six bits: C3 A9 gives 3, then 3 << 6
    // | 0x29 = 0xE9, which is é.
    wint_t letter = !isWhole ? 0 : length == 1 ? lead : lead & (0x7F >> length);
    for (size_t k = 1; k < length; ++k) letter = letter << 6 | (text[i + k] & 0x3F);
    visit(text.substr(i, length), letter);
    i += length;
  }
}

static void Append(std::string& text, wint_t letter) {
  if (letter < 0x80)
    text += char(letter);
  else if (letter < 0x800)
    text += {char(0xC0 | letter >> 6), char(0x80 | (letter & 0x3F))};
  else
    text += {char(0xE0 | letter >> 12), char(0x80 | (letter >> 6 & 0x3F)), char(0x80 | (letter & 0x3F))};
}

static std::string MapLetters(std::string_view text, auto&& map) {
  std::string result;
  EachLetter(text, [&](std::string_view bytes, wint_t letter) {
    wint_t mapped = map(letter);
    // Unchanged letters keep their own bytes, so broken ones, which come as 0 and map to 0, are
    // passed through.
    if (mapped == letter)
      result += bytes;
    else
      Append(result, mapped);
  });
  return result;
}

std::string ToUpper(std::string_view text) {
  return MapLetters(text, [](wint_t letter) { return towupper_l(letter, Letters()); });
}
std::string ToLower(std::string_view text) {
  return MapLetters(text, [](wint_t letter) { return towlower_l(letter, Letters()); });
}
std::string TitleCase(std::string_view text) {
  bool inWord = false;
  return MapLetters(text, [&](wint_t letter) {
    bool begins = !inWord;
    // An apostrophe carries a word on but does not begin one: "don't" becomes "Don't", not
    // "Don'T".
    inWord = iswalnum_l(letter, Letters()) || (inWord && letter == '\'');
    return inWord && begins ? towupper_l(letter, Letters()) : towlower_l(letter, Letters());
  });
}

std::vector<std::string> SplitWords(std::string_view text) {
  std::vector<std::string> words;
  bool inWord = false;
  EachLetter(text, [&](std::string_view bytes, wint_t letter) {
    bool isWord = letter == '_' || iswalnum_l(letter, Letters());
    if (isWord && !inWord) words.emplace_back();
    if (isWord) words.back() += bytes;
    inWord = isWord;
  });
  return words;
}

}  // namespace Engine
