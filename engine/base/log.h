/// The log: three levels, one line each. An error line never ends anything by itself.
#pragma once
#include <exception>
#include <string>
#include <string_view>

namespace Engine {

enum class LogLevel { Info, Warning, Error };

void Log(std::string_view message);
void LogWarning(std::string_view message);
void LogError(std::string_view message);
/// "while doing: what the exception says"
void LogError(std::string_view doing, std::exception_ptr error);

/// Also hears every line, until it goes; for tests and the developer console.
class LogListener {
public:
  LogListener();
  virtual ~LogListener();
  LogListener(const LogListener&) = delete;
  virtual void Hear(LogLevel level, std::string_view message) = 0;
};

}  // namespace Engine
