/// What the terminal shows of the log: only errors, unless it is asked for more.
#pragma once
#include "engine/base/log.h"

namespace Engine::Terminal {

void ShowAllLines(bool wanted = true);
void Write(LogLevel level, std::string_view message);

}  // namespace Engine::Terminal
