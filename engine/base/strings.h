/// What is done to plain texts everywhere.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// What stands between its blanks.
std::vector<std::string> Words(std::string_view text);

}  // namespace Engine
