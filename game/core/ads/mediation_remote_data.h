#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// Under which names this game gets its ads. The keys are secrets of a release: never log them.
class MediationRemoteData : public Asset {
public:
  std::string sdkKey, reviewKey;
  std::string banner, inter, reward, open;  // ad units

private:
  FIELDS(MediationRemoteData, sdkKey, reviewKey, banner, inter, reward, open)
};

}  // namespace Varnholt
