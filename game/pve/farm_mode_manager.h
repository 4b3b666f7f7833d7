#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

ENUM(FarmResourceType, Coin, Soul)

/// Stands in a gold rush or a soul hunt, and in no other battle.
class FarmModeManager : public Singleton<FarmModeManager> {
public:
  FarmResourceType resourceType = FarmResourceType::Coin;

  bool IsCoin() const { return resourceType == FarmResourceType::Coin; }
  /// That is being played, from 1.
  int Level() const;

private:
  FIELDS(FarmModeManager, resourceType)
};

}  // namespace Varnholt
