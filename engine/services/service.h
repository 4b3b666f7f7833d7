/// Services of other companies, as far as the game calls them. On a phone each stands in front of that company's own
/// library; here they are played by these small classes, which behave as tests and sessions tell them.
/// All of them answer on the main thread.
#pragma once
#include "engine/reflection/type.h"
#include "engine/routines/task.h"

namespace Engine {

ENUM(ServiceMood, Works, Refuses, Slow, Offline)

class Service {
public:
  explicit Service(std::string name) : name(std::move(name)) {}
  virtual ~Service() = default;
  const std::string& Name() const { return name; }

  ServiceMood mood = ServiceMood::Works;
  float secondsWhenSlow = 4;

protected:
  /// Passes the time an answer takes; false when there will be none. Refusing is for each service to play.
  Task<bool> Reach();

private:
  std::string name;
};

/// One set of cloud services: that of the players, or another one for development.
struct CloudApp {
  std::string name, options;  // JSON
};

ENUM(CloudStatus, Available, Missing, Unknown)

/// What sign-in, remote values and analytics share on a phone; some phones lack parts of it.
class CloudLibrary : public Service {
public:
  CloudLibrary() : Service("cloud library") {}
  static CloudLibrary& Get();
  /// Whether everything is there; needs no connection.
  Task<CloudStatus> Check();
  /// Beside the one of the players.
  const CloudApp& AddApp(std::string name, std::string options);

private:
  Map<std::string, CloudApp> apps;
};

struct ServiceFailure : std::runtime_error {
  using runtime_error::runtime_error;
};

/// All of them, for whoever sets their moods.
std::vector<Service*> AllServices();

}  // namespace Engine
