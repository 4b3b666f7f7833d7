#pragma once
#include <mutex>

#include "engine/base/log.h"
#include "engine/precompiled.h"

namespace Engine {

/// Hears the log of all threads while a test, a session or a bench runs, and knows which error lines nobody expected.
/// What expected_errors.h is told goes to every watch that lives then: a session may run within a test.
class ErrorWatch {
public:
  ErrorWatch();
  ~ErrorWatch();

  /// From now on, error lines that contain this text are no fault. One that is awaited has to come.
  void Excuse(const std::string& text, bool isAwaited);

  /// The error lines since the last call that nobody expected, each once.
  std::vector<std::string> TakeUnexpected();
  /// The texts that were expected and have not come.
  std::vector<std::string> Missing() const;
  /// How many error lines so far contained this text.
  int Count(std::string_view text) const;
  /// The end of the log, of all levels: what led to a failure.
  std::string LastLines() const;

private:
  struct Expectation {
    std::string text;
    bool isAwaited;
  };
  struct ErrorLine {
    std::string text;
    int times = 0;
    bool isUnexpected = false;
  };
  struct Ear : LogListener {
    explicit Ear(ErrorWatch& watch) : watch(watch) {}
    void Hear(LogLevel level, std::string_view message) override { watch.Hear(level, message); }
    ErrorWatch& watch;
  };

  void Hear(LogLevel level, std::string_view message);

  mutable std::mutex lock;
  std::vector<Expectation> expectations;
  std::vector<ErrorLine> errors;
  std::array<std::array<char, 200>, 30> lastLines{};  // a ring that allocates nothing: tests and benches count that
  size_t lineCount = 0;
  Ear ear{*this};  // last: it hears only while all the rest is there
};

}  // namespace Engine
