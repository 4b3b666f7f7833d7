/// Numbers as text, the same on every device whatever its language.
#pragma once
#include <charconv>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// The shortest text that reads back as the same number: "0.1", "12", "1e+20".
template <class T>
std::string NumberToText(T number) {
  char text[64];
  return std::string(text, std::to_chars(text, text + sizeof(text), number).ptr);
}

/// None unless the whole text is a number that fits.
template <class T>
std::optional<T> TextToNumber(std::string_view text) {
  if (text.starts_with('+')) text.remove_prefix(1);
  T number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) return std::nullopt;
  return number;
}
template <>
std::optional<float> TextToNumber(std::string_view text);
template <>
std::optional<double> TextToNumber(std::string_view text);

}  // namespace Engine
