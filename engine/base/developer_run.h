#pragma once

namespace Engine {

/// Whether the game was started with `--dev`: keys have shortcuts, and tools show that players never see.
bool IsDeveloperRun();
void SetDeveloperRun(bool isOne);

}  // namespace Engine
