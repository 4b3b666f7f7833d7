#pragma once
#include "engine/data/value.h"
#include "engine/format/date_time.h"
#include "engine/services/service.h"

namespace Engine {

/// Tuning values that can be changed without an update. Fetched ones count once they are activated; until then, and for
/// what nobody set elsewhere, the defaults do.
class RemoteValues : public Service {
public:
  enum class Status { Success, Failure, Pending };
  enum class Reason { Invalid, Throttled, Other };
  struct Settings {
    int fetchTimeout = 30'000, fewestBetweenFetches = 43'200'000;  // milliseconds
  };
  struct LastFetch {
    Status status = Status::Pending;
    Reason reason = Reason::Other;
    DateTime time, throttledUntil;
  };

  RemoteValues() : Service("remote values") {}
  static RemoteValues& Get();

  Settings settings;
  Task<> SetDefaults(Map<std::string, std::string> values);
  Task<> Fetch();
  Task<> Activate();
  const LastFetch& Info() const { return lastFetch; }

  // The last three throw when the text does not convert.
  std::string Text(const std::string& key) const;
  double Number(const std::string& key) const;
  int64_t Integer(const std::string& key) const;
  bool Truth(const std::string& key) const;

  /// Where they are: a JSON object of texts. Empty, it is what was published.
  std::string source;
  /// What the service holds for everybody; a fetch brings it here.
  void Publish(Map<std::string, std::string> values) { published = std::move(values); }
  Map<std::string, std::string> pretended;  // for tests: as if these had been published too

private:
  Task<bool> Download();
  Map<std::string, std::string> defaults, published, fetched, active;
  LastFetch lastFetch;
};

}  // namespace Engine
