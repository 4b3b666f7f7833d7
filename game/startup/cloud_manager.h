#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Starts the cloud services of the app; whoever needs them waits for `initialized`.
class CloudManager : public FastSingleton<CloudManager> {
public:
  bool initialized = false;

  void OnStart() override { InitCloud(); }
  Task<> InitCloud();

private:
  /// The services that can do without the cloud's.
  void AfterInitCloud();
  FIELDS(CloudManager)
};

}  // namespace Varnholt
