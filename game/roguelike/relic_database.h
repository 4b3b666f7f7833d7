#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class RelicCardDB;
struct VnUserProfile;

/// The player's relics: lasting bonuses that are won outside of battle.
class RelicDatabase : public Singleton<RelicDatabase> {
public:
  Ref<RelicCardDB> relicCardDB;

  /// With the profile of the player who signed in.
  void Initialize(const VnUserProfile& profile);
  int NumRolled() const { return numRolled; }
  /// 0 for those that aren't owned.
  int GetRelicUnlockedLevel(int id) const;

  void OnWake() override;

private:
  FIELDS(RelicDatabase, relicCardDB)

  int numRolled = 0;
  Map<int, int> unlockedRelics;  // levels
};

}  // namespace Varnholt
