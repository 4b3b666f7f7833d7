#pragma once
#include "game/devtools/console/debug_command.h"

namespace Varnholt {

/// "add gem 500". A line that it can't read is logged and gone.
class AddResourceCommand : public DebugCommand {
public:
  using DebugCommand::DebugCommand;
  void Parse() override;
  void Execute() override;

private:
  void Add() const;

  std::string resourceType;
  int amount = 0;
};

/// "cards 3": so many picks
class AddCardsCommand : public DebugCommand {
public:
  using DebugCommand::DebugCommand;
  void Parse() override;
  void Execute() override;

private:
  int amount = 0;
};

/// "speed 1"
class SpeedCommand : public DebugCommand {
public:
  using DebugCommand::DebugCommand;
  void Parse() override;
  void Execute() override;

private:
  int value = 0;
};

/// "home": leaves the battle
class HomeCommand : public DebugCommand {
public:
  using DebugCommand::DebugCommand;
  void Execute() override;
};

}  // namespace Varnholt
