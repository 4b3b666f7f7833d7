/// Numbers as text. Without a culture they are written the same everywhere; what players read may use the device's.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Culture {
  char decimal = '.';
  char group = ',';  // between thousands; 0 for none

  static const Culture invariant;
  /// Of the device: what texts for players are written in.
  static const Culture& Current();
  static void SetCurrent(Culture culture);
  /// "de" writes 1.234,5 and "en" 1,234.5
  static Culture OfLanguage(std::string_view language);
};

/// The shortest text that reads back as the same number.
std::string ToText(float number, const Culture& culture = Culture::invariant);
std::string ToText(double number, const Culture& culture = Culture::invariant);

/// By one of these patterns: "D2" (at least 2 digits), "F1" (1 decimal), "N0" (with groups), or a picture such as
/// "00", "00.00", "0.##" and "0.0%". In a picture `%` multiplies by 100; `\%` is only a sign.
std::string FormatNumber(double number, std::string_view pattern, const Culture& culture = Culture::invariant);

/// One argument of Format.
class FormatArgument {
public:
  FormatArgument(std::string text) : text(std::move(text)) {}
  FormatArgument(std::string_view text) : text(text) {}
  FormatArgument(const char* text) : text(text) {}
  FormatArgument(bool value) : text(value ? "True" : "False") {}
  template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
  FormatArgument(T value) : text(std::to_string(value)), number(double(value)) {}
  FormatArgument(float value)
      : number(value), decimals([](double n, const Culture& c) { return ToText(float(n), c); }) {}
  FormatArgument(double value) : number(value), decimals([](double n, const Culture& c) { return ToText(n, c); }) {}

private:
  friend std::string Format(std::string_view, std::initializer_list<FormatArgument>, const Culture&);
  std::string text;
  std::optional<double> number;
  std::string (*decimals)(double, const Culture&) = nullptr;  // writes what is no whole number
};

/// "{0} of {1:00}": places named by their number; `{{` is a brace. A place without an argument stays as it is.
std::string Format(std::string_view pattern, std::initializer_list<FormatArgument> arguments,
                   const Culture& culture = Culture::Current());

/// Reads the whole text; none when it is not a number. Blanks around it and group separators are allowed.
std::optional<double> ParseNumber(std::string_view text, const Culture& culture = Culture::invariant);
std::optional<int64_t> ParseInteger(std::string_view text);

/// "1.12.3": two to four parts; an absent part is below any present one.
struct Version {
  std::array<int, 4> parts{-1, -1, -1, -1};
  static std::optional<Version> Parse(std::string_view text);
  std::string ToText() const;
  auto operator<=>(const Version&) const = default;
};

// Letters of every alphabet, in UTF-8.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
/// "gold RUSH-hour" becomes "Gold Rush-Hour".
std::string TitleCase(std::string_view text);
/// Splits at everything that is no letter, digit or underscore.
std::vector<std::string> SplitWords(std::string_view text);

/// To the nearest whole number; halves go to the even neighbour.
inline int RoundToEven(float number) { return int(std::nearbyint(number)); }
inline int RoundToEven(double number) { return int(std::nearbyint(number)); }

}  // namespace Engine
