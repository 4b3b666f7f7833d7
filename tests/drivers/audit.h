/// Whether wallet, gear, heroes, island and progress are the same in the game, in its files and at the backend.
#pragma once
#include "engine/precompiled.h"

class Testbed;

namespace Varnholt {

/// Runs the game until uploads and saves rest, but causes none: what the game forgot to send or to write must show.
/// Gives a line for each thing that differs, and nothing when all agree:
///
///   wallet Coin: 150 in the game, 150 in its profile, 150 in its files, 100 at the backend
///
/// "The game" is what its managers hold for screens and battles. Throws when nobody is signed in.
std::string Audit(Testbed& game);

}  // namespace Varnholt
