/// What a player does with a finger. Places are pixels from the bottom left of the screen.
#pragma once
#include "engine/input/keys.h"

class Testbed;

namespace Hand {

/// Of a text, or of an object without one; "Buy #2" is the second "Buy". Throws when a finger can't reach it.
Engine::Vec2 PlaceOf(const std::string& thing);
/// By somebody who looks before each tap.
void Tap(Testbed& game, Engine::Vec2 place);
void TapAtOnce(Testbed& game, Engine::Vec2 place);
void Hold(Testbed& game, Engine::Vec2 place, double seconds);
void Swipe(Testbed& game, Engine::Vec2 from, Engine::Vec2 to);
/// Two fingers around a place, until they are `factor` times as far apart.
void Pinch(Testbed& game, Engine::Vec2 center, float factor);
void PressKey(Testbed& game, Engine::Key key);
bool ReachesJoystick();
void Steer(Testbed& game, Engine::Vec2 direction, double seconds);
/// The app goes to the background and comes back.
void LeaveAndReturn(Testbed& game);

}  // namespace Hand
