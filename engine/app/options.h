/// What can be said on the command line.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct AppOptions {
  std::string title;
  std::string scene;       // where it starts
  Int2 size{0};            // pixels of the picture; 0 for what fits the display
  bool offscreen = false;  // without any display
  std::string quality;     // "low" or "high"; empty for what the device can afford
  bool fast = false;       // a frame is 1/60 s for all clocks, however long it took
  bool developer = false;  // developer tools and their keys
  bool verbose = false;    // the terminal shows the whole log, as it does for developers
  std::string data;        // folder for what the game keeps; empty for the player's own
  std::string backend;     // host and port of the one to play on; empty for whichever the game finds itself
  bool wantsHelp = false;
  std::string problem;                             // why the command line can't be understood
  std::function<void(const AppOptions&)> prepare;  // called once files and settings can be read, before the first scene
};

struct Option {
  const char* name;
  const char* value;  // none for a switch
  const char* help;
  std::function<bool(AppOptions& options, const std::string& value)> read;  // false: not such a value
};

/// Starts from `defaults`. A program may understand `further` options than those of every game.
AppOptions ReadOptions(AppOptions defaults, const std::vector<std::string>& arguments,
                       std::span<const Option> further = {});
std::string DescribeOptions(std::span<const Option> further = {});

}  // namespace Engine
