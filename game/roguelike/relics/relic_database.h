#pragma once
#include "game/core/singleton.h"
#include "game/roguelike/relics/relic_root_data.h"

namespace Varnholt {

class BaseRelicCard;
class RelicCardDB;
struct VnUserProfile;

struct RelicUnlockedData {
  int id = 0, level = 1;
};

/// The player's relics: lasting bonuses that are won outside of battle.
class RelicDatabase : public Singleton<RelicDatabase> {
public:
  Ref<RelicCardDB> relicCardDB;
  Ref<BaseRelicCard> customTargetCard;  // what the next roll must give, if anything
  int numRolled = 0;
  RelicRootData rootData;

  /// That of the one there is; no bonuses without it.
  static const RelicRootData& RootData();

  /// With the profile of the player who signed in.
  void Initialize(const VnUserProfile& profile);
  /// None for those that aren't owned.
  const RelicUnlockedData* GetRelicData(int id) const;
  bool IsRelicUnlocked(int id) const { return GetRelicData(id); }
  /// 0 for those that aren't owned.
  int GetRelicUnlockedLevel(int id) const;
  const BaseRelicCard* GetCardConfig(int id) const;
  /// Of the next roll, in coins.
  int GetRollPrice() const;

  /// One more roll, which somebody has paid for: gains the relic that it brings, or its next level, and saves. None,
  /// and no roll, when nothing is left to gain.
  const RelicUnlockedData* Roll();
  /// Gains it, or its next level. The caller saves.
  void UnlockRelic(int id);
  /// Relics and rolls go into the profile.
  void SaveData() const;
  /// For developers: one more level of each.
  void UnlockAllRelic();

  void OnWake() override;

private:
  void RebuildRelicRootData();

  FIELDS(RelicDatabase, relicCardDB)
  METHODS(RelicDatabase, UnlockAllRelic)

  std::vector<RelicUnlockedData> unlockedRelics;  // in the order in which they came
};

}  // namespace Varnholt
