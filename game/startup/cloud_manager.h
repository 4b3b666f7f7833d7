#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Starts the cloud services of the app; whoever needs them waits for `initialized`.
class CloudManager : public FastSingleton<CloudManager> {
public:
  bool initialized = false;

private:
  FIELDS(CloudManager)
};

}  // namespace Varnholt
