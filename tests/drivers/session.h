/// A session is a text file that plays the game as a hand would; tests/README.md tells how to write one.
#pragma once
#include "engine/precompiled.h"

/// The whole of the testbed's `main`: gives the exit code. When a step fails, it tells its line, what is on the screen
/// and where a picture of that lies. `prepare` runs before the first scene of every start.
int RunTestbed(const std::vector<std::string>& arguments, std::function<void()> prepare = nullptr);
