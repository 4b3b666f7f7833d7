#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Tells each service by which name the others know this device, once a run.
class MappingUserIdTracking : public FastSingleton<MappingUserIdTracking> {
public:
  void StartTracking();

private:
  Task<> FetchInstanceId();
  Routine CoDelayTracking();
  Routine MmpMapping();
  void TellAnalytics() const;

  std::string deviceId, advertisingId, userPseudoId;  // the last one is what analytics calls this install
  FIELDS(MappingUserIdTracking)
};

}  // namespace Varnholt
