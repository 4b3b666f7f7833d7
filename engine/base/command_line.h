/// What stands behind a program's name.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Choice {
  const char* name;
  const char* value;  // none for a switch
  const char* help;
  std::function<bool(const std::string& value)> read;  // false: not such a value
};

struct CommandLine {
  bool wantsHelp = false;
  std::string problem;  // why it can't be understood
};
/// Up to the first word that isn't one of these, or asks for help.
CommandLine ReadCommandLine(const std::vector<std::string>& arguments, std::span<const Choice> choices);
/// A line for each.
std::string Describe(std::span<const Choice> choices);

}  // namespace Engine
