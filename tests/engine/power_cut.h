#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// Saves again and again, each time in a copy of the data folder, and loses power one disk call later than before:
/// whatever was not flushed by then is lost. Gives what `load` finds after each cut, the last one after the whole save.
std::vector<std::string> LoadAfterPowerCuts(const std::function<void()>& save,
                                            const std::function<std::string()>& load);

}  // namespace Engine
