/// What is done to plain texts everywhere. `ToLower` and `ToUpper` know alphabets, and are in format/number.h.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// What stands between its blanks.
std::vector<std::string> Words(std::string_view text);
/// Without the blanks, tabs and line ends around it; a part of the same characters.
std::string_view Trimmed(std::string_view text);
std::string ReplaceAll(std::string text, std::string_view from, std::string_view to);

}  // namespace Engine
