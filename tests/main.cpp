#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/base/terminal.h"
#include "engine/format/clock_ahead.h"
#include "engine/reflection/static.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/error_watch.h"
#include "tests/engine/first_morning.h"

using doctest::detail::TestCase;

static std::map<const TestCase*, void (*)()> bodies;

/// What a case leaves behind ends while it can still be blamed for it.
static void Judge(const TestCase& test, Engine::ErrorWatch& watch, bool ranToItsEnd) {
  Engine::AnyStatic::ResetAll();
  Engine::Files::FinishBackground();
  const char* file = test.m_file.c_str();
  for (const std::string& line : watch.TakeUnexpected()) ADD_FAIL_CHECK_AT(file, test.m_line, "error line: ", line);
  if (ranToItsEnd)
    for (const std::string& text : watch.Missing()) ADD_FAIL_CHECK_AT(file, test.m_line, "no error line said: ", text);
  const bool hasFailed = !ranToItsEnd || doctest::detail::g_cs->numAssertsFailedCurrentTest_atomic > 0;
  if (const std::string lines = watch.LastLines(); hasFailed && !lines.empty())
    std::cout << "The end of its log:\n" << lines << std::endl;
}

/// Runs in place of every case, once for each of its subcases: a reporter would hear of the end too late to fail it.
static void RunWatched() {
  const TestCase& test = *doctest::getContextOptions()->currentTest;
  Engine::SetClockAhead(Engine::ClockAhead() + (firstMorning.ToUtc() - Engine::DateTime::UtcNow()));
  Engine::ErrorWatch watch;
  try {
    bodies.at (&test)();
  } catch (...) {
    Judge(test, watch, false);
    throw;
  }
  Judge(test, watch, true);
}

int main(int count, char** arguments) {
  if (std::count(arguments, arguments + count, std::string_view("--verbose"))) Engine::Terminal::ShowAllLines();
  for (const TestCase& test : doctest::detail::getRegisteredTests())
    bodies[&test] = std::exchange(const_cast<TestCase&>(test).m_test, RunWatched);
  Engine::DataFolder nobodysOwn;  // whoever plays on this machine keeps what they have
  return doctest::Context(count, arguments).run();
}
