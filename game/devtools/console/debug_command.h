#pragma once
#include "game/core/names.h"

namespace Varnholt {

class DebugCommandBase {
public:
  std::string _commandId;  // the word that a line must contain
  std::string _commandDescription;
  std::string _commandFormat;  // while it runs, the whole typed line

  DebugCommandBase(std::string id, std::string description, std::string format)
      : _commandId(std::move(id)), _commandDescription(std::move(description)), _commandFormat(std::move(format)) {}
};

/// What a line typed into the console may ask for. Whatever it can't read throws `std::invalid_argument`, before
/// anything has changed.
class DebugCommand : public DebugCommandBase {
public:
  using DebugCommandBase::DebugCommandBase;
  virtual ~DebugCommand() = default;

  virtual void Parse() {}
  virtual void Execute() {}

protected:
  /// Every single blank begins a new part; the first one is the command's word.
  std::vector<std::string> Parts() const;
  std::string PartAt(size_t index) const;
  int NumberAt(size_t index) const;
};

}  // namespace Varnholt
