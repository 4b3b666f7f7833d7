#pragma once
#include "engine/services/service.h"

namespace Engine {

/// Where events about the use of the game go.
class Analytics : public Service {
public:
  using Parameter = std::variant<std::string, int64_t, double>;
  using Parameters = std::vector<std::pair<std::string, Parameter>>;
  struct Entry {
    std::string event;
    Parameters parameters;
  };

  Analytics() : Service("analytics") {}
  static Analytics& Get();

  // Both throw when refused.
  void LogEvent(std::string event, Parameters parameters = {});
  void SetUserProperty(const std::string& property, std::string value);
  /// What tells this installation from others; fails when out of reach.
  Task<std::string> InstanceId();

  // What came in, newest last; the oldest make room.
  const std::vector<Entry>& Events() const { return events; }
  std::string UserProperty(const std::string& property) const { return properties.Get(property); }

private:
  void Take() const;  // throws when it refuses
  std::vector<Entry> events;
  Map<std::string, std::string> properties;
};

/// Keeps the last lines before a crash, and errors that did not end the game.
class CrashReports : public Service {
public:
  CrashReports() : Service("crash reports") {}
  static CrashReports& Get();

  void SetUser(std::string id) { user = std::move(id); }
  void SetKey(const std::string& key, std::string value) { keys[key] = std::move(value); }
  void Log(std::string line);
  void Record(const std::exception_ptr& error);

  const std::vector<std::string>& Lines() const { return lines; }

private:
  std::string user;
  Map<std::string, std::string> keys;
  std::vector<std::string> lines;
};

}  // namespace Engine
