/// The running program: opens the window, runs frame after frame, and closes everything in the right order.
#pragma once
#include "engine/app/options.h"

namespace Engine {

/// The whole of a game's `main`: gives the exit code.
int RunApp(AppOptions defaults, int argumentCount, char** arguments);

}  // namespace Engine
