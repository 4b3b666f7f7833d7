/*
 * Sends log lines to stderr through one logger, made at first use, whose level decides which of
 * them appear.
 */
#include "engine/base/terminal.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

namespace Engine::Terminal {

static spdlog::logger& Logger() {
  // Made once even if several threads come first; spdlog refuses a second logger of the same name.
  static auto logger = [] {
    auto created = spdlog::stderr_color_mt("game");
    created->set_pattern("%Y-%m-%d %H:%M:%S.%e %^%L%$ %v");
    created->set_level(spdlog::level::err);
    return created;
  }();
  return *logger;
}

void ShowAllLines(bool wanted) { Logger().set_level(wanted ? spdlog::level::info : spdlog::level::err); }

void Write(LogLevel level, std::string_view message) {
  // As an argument the message may hold braces.
  Logger().log(level == LogLevel::Info      ? spdlog::level::info
               : level == LogLevel::Warning ? spdlog::level::warn
                                            : spdlog::level::err,
               "{}", message);
}

}  // namespace Engine::Terminal
