#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class RelicCardDB;

/// The player's relics: lasting bonuses that are won outside of battle.
class RelicDatabase : public Singleton<RelicDatabase> {
public:
  Ref<RelicCardDB> relicCardDB;

  void OnWake() override;

private:
  FIELDS(RelicDatabase, relicCardDB)
};

}  // namespace Varnholt
