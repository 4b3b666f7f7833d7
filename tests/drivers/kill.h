/// The game dies as a process does, but inside the testbed, so that the backend and all drivers live on. At the moment
/// of death the device's files are copied and the network is cut. What is left of the game is cleared away without quit
/// hooks; then the copy is put back, which undoes whatever was written after that moment.
#pragma once
#include "engine/precompiled.h"

class Testbed;

enum class KillMoment {
  AfterFrame,
  InSave,  // the new file is written, and has not yet taken its name
  AfterSave,
  BeforeUpload,  // any request but a GET; all saves before it are done
  InUpload,      // the backend carries it out, and the game never hears of that; the frame's saves come too late
};

/// The game stays closed.
void Kill(Testbed& game);
/// Plays until the `number`th such moment from now, and the game stays closed. False when `play` ends first.
bool KillAt(Testbed& game, KillMoment moment, int number, const std::function<void()>& play);
