/*
 * Turns a name into a colour by trying, in this order, the caller's own names, the palette, a #
 * code and the endings for shades. Names found on the way are looked up again by the same steps.
 */
#include "engine/figures/palette.h"

#include "engine/base/color.h"
#include "engine/data/json.h"

namespace Engine {

constexpr float shade = 0.72f;   // how much "dark" leaves of a colour, and "light" of what it lacks
constexpr int longestChain = 8;  // of names that stand for names

static Color Shaded(Color color, bool lighter) {
  // A part of 0.5 becomes 0.36 when darker and 0.64 when lighter.
  auto part = [lighter](float value) { return lighter ? 1 - (1 - value) * shade : value * shade; };
  return {part(color.r), part(color.g), part(color.b), color.a};
}

Color Palette::Find(const std::string& name, const Map<std::string, std::string>* own) const {
  return Find(name, own, 0);
}

Color Palette::Find(const std::string& name, const Map<std::string, std::string>* own, int depth) const {
  const std::string* meaning = own ? own->Find(name) : nullptr;
  // A name that stands for itself goes on to the palette, as do two that stand for each other,
  // once the depth reaches 8.
  if (meaning && *meaning != name && depth < longestChain) return Find(*meaning, own, depth + 1);
  if (const Color* color = colors.Find(name)) return *color;
  if (name.starts_with('#'))
    if (std::optional<Color> color = ColorFromText(name)) return *color;
  for (auto [word, lighter] : {std::pair<std::string_view, bool>{" dark", false}, {" light", true}})
    if (name.ends_with(word)) return Shaded(Find(name.substr(0, name.size() - word.size()), own, depth + 1), lighter);
  throw DataError("the palette has no colour " + name);
}

}  // namespace Engine
