/// Somebody who looks around on a screen: taps what answers, and leaves alone what came to nothing.
#pragma once
#include "engine/precompiled.h"

class Testbed;

namespace Varnholt {

/// A text, or an object without one. False while no finger can reach it, or it rests.
bool TapIfOpen(Testbed& game, std::string_view thing);
/// Waits for it. Throws when it doesn't come.
void TapSoon(Testbed& game, std::string_view thing);
/// Closes what lies over the home screen, and chooses its first tab.
void LeaveScreen(Testbed& game);
/// Takes what shows by itself: rewards, new heroes, what a hand points at, messages.
void AnswerAll(Testbed& game);
/// The first of them that answers, again and again. What leaves the player with just what there was is tapped once.
void TapAll(Testbed& game, std::initializer_list<std::string_view> things);

}  // namespace Varnholt
