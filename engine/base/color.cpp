/*
 * Reads colours from names or hex digits, names first, and writes them as hex only.
 */
#include "engine/base/color.h"

#include <charconv>

namespace Engine {

namespace {
struct NamedColor {
  std::string_view name;
  uint32_t rgb;
};
constexpr NamedColor namedColors[] = {
    {"white", 0xffffff},  {"black", 0x000000},  {"red", 0xff0000},  {"green", 0x3ce65a}, {"blue", 0x0000ff},
    {"yellow", 0xffff00}, {"orange", 0xff8000}, {"grey", 0x808080}, {"gray", 0x808080},  {"purple", 0xa020f0},
};
}  // namespace

std::optional<Color> ColorFromText(std::string_view text) {
  for (auto [name, rgb] : namedColors)
    if (text == name) return Color::Hex(rgb);
  if (text == "clear") return Color{0, 0, 0, 0};
  // Either #RRGGBB or that with two digits of alpha. Empty text ends here too, before text[0] is
  // read.
  if (text.size() != 7 && text.size() != 9) return std::nullopt;
  uint32_t bits = 0;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
  // The digits must reach the very end: "#12345G" stops at the G and is refused.
  if (text[0] != '#' || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  if (text.size() == 7) return Color::Hex(bits);
  // "#FFC13B80" leaves FFC13B for the colour and 128 / 255, about 0.5, for alpha.
  return Color::Hex(bits >> 8, float(bits & 255) / 255);
}

std::string ToText(const Color& color) {
  // Clamped first, since 1.2 would give 306, which takes three hex digits.
  auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
  char text[10];
  int length = std::snprintf(text, sizeof text, "#%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b));
  if (byte(color.a) < 255) std::snprintf(text + length, 3, "%02X", byte(color.a));
  return text;
}

}  // namespace Engine
