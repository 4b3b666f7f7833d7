#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Methods of every shape that the developer menu can run, for whoever tags them.
class SampleTester : public Component {
public:
  int counter = 0;

  void LogHello();
  void AddOne();
  void SetCounter(int value);
  void LogMessage(const std::string& message, int number);

private:
  FIELDS(SampleTester, counter)
  METHODS(SampleTester, LogHello, AddOne, SetCounter, LogMessage)
};

}  // namespace Varnholt
