#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Writes the time of the cloud into the log, for developers who doubt the clock.
class CloudTime : public Component {
public:
  void OnStart() override { AskOnce(); }

private:
  Task<> AskOnce() const;

  std::string url = "/getServerTime";
  FIELDS(CloudTime, url)
};

}  // namespace Varnholt
