/// A text file that plays the game as a hand would, one step a line:
///
///   wait Play 10          until this text is on the screen, at most 10 seconds
///   tap Play              the frontmost one that a finger can reach; `tap Buy #2` takes the second
///   hold Anvil 1.5        seconds
///   drag Sword to Slot
///   drag Map -300 0       right and up, on a screen that counts as 1080 wide
///   steer 0.5 1 3         the joystick half right and full up, for 3 seconds
///   gone Loading 10       until the text has left the screen, at most 10 seconds
///   see Wave 1            it is there now
///   not Defeat            it isn't
///   pass 2                seconds
///   back                  the app goes to the background and comes back
///   restart               the game ends and begins again, with what it kept on the device
///   shot build/wave.png   a picture of the screen
///
/// A text is named whole, as it reads; "Wave..." leaves its end open. Things without a text go by their object's name.
/// Empty lines, and those that begin with #, are for people. A line such as `--scene kit --size 540x960` holds options
/// for the game, as they stand on the command line.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

std::vector<std::string> ReadSessionOptions(const std::string& file);

/// `runFrame` answers false when the game has ended. When a step fails, this tells its line, what is on the screen and
/// where a picture of it lies, and gives false. Drawing only some frames saves time; pictures are drawn in any case.
bool PlaySession(const std::string& file, const std::function<bool()>& runFrame, int drawEvery = 1,
                 const std::function<void()>& restart = nullptr);

}  // namespace Engine
