/// Colours as people write them: "red", "#FFC13B", "#FFC13B80".
#pragma once
#include "engine/base/math.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

std::optional<Color> ColorFromText(std::string_view text);
std::string ToText(const Color& color);
inline Color Tinted(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

}  // namespace Engine
