/// Colours as people write them: "red", "#FFC13B", "#FFC13B80".
#pragma once
#include "engine/base/math.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

std::optional<Color> ColorFromText(std::string_view text);
std::string ToText(const Color& color);

}  // namespace Engine
