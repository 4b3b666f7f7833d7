/*
 * Sends each line to the terminal and then to every listener. Listeners join the list when made
 * and leave it when destroyed, under the same lock that is held while a line is delivered.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/base/terminal.h"

namespace Engine {

static std::mutex listenersLock;
static std::vector<LogListener*>& Listeners() {
  // Made at first use, so a listener constructed during static initialization finds it ready.
  static std::vector<LogListener*> listeners;
  return listeners;
}

static void Write(LogLevel level, std::string_view message) {
  Terminal::Write(level, message);
  std::scoped_lock hold(listenersLock);
  // Runs under the lock, so Hear must not log, nor make or destroy a listener: a thread can't lock
  // this mutex twice.
  for (LogListener* listener : Listeners()) listener->Hear(level, message);
}

void Log(std::string_view message) { Write(LogLevel::Info, message); }
void LogWarning(std::string_view message) { Write(LogLevel::Warning, message); }
void LogError(std::string_view message) { Write(LogLevel::Error, message); }

void LogError(std::string_view doing, std::exception_ptr error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    LogError(std::string(doing) + ": " + e.what());
  } catch (...) {
    LogError(std::string(doing) + ": unknown error");
  }
}

LogListener::LogListener() {
  std::scoped_lock hold(listenersLock);
  Listeners().push_back(this);
}

LogListener::~LogListener() {
  std::scoped_lock hold(listenersLock);
  std::erase(Listeners(), this);
}

}  // namespace Engine
