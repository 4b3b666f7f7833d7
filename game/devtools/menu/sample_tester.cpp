/*
 * Logs each call with what it was given, so a tester sees that arguments arrived. The counter
 * lasts between calls: SetCounter(4), then AddOne, logs 5.
 */
#include "game/devtools/menu/sample_tester.h"

#include "engine/base/log.h"

namespace Varnholt {

void SampleTester::LogHello() { Log("Hello from DevMenu!"); }

void SampleTester::AddOne() {
  ++counter;
  Log("Counter = " + std::to_string(counter));
}

void SampleTester::SetCounter(int value) {
  counter = value;
  Log("Counter set to: " + std::to_string(value));
}

void SampleTester::LogMessage(const std::string& message, int number) {
  Log("Message: " + message + ", number: " + std::to_string(number));
}

}  // namespace Varnholt
