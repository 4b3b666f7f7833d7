#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class RelicCardDB;
struct VnUserProfile;

/// What all of the player's relics add up to.
struct RelicRootData {
  float bonusCritRate = 0, bonusCritDmgRate = 0, bonusEvasionRate = 0;
  float bonusAtkDmg = 0, bonusMaxHp = 0;                                                       // points
  float bonusHealthRateFromItem = 0, bonusCollectExpRange = 0, decreaseSkillCooldownRate = 0;  // shares
  float bonusUltimateRateInLevel4 = 0, bonusUltimateRateInLevel16 = 0, bonusMythicCardRate = 0;
  bool revivalFirstHeroDie = false;
  float revivalFirstHeroHPRate = 0;
};

/// The player's relics: lasting bonuses that are won outside of battle.
class RelicDatabase : public Singleton<RelicDatabase> {
public:
  Ref<RelicCardDB> relicCardDB;
  RelicRootData rootData;

  /// That of the one there is; no bonuses without it.
  static const RelicRootData& RootData();

  /// With the profile of the player who signed in.
  void Initialize(const VnUserProfile& profile);
  int NumRolled() const { return numRolled; }
  /// 0 for those that aren't owned.
  int GetRelicUnlockedLevel(int id) const;

  void OnWake() override;

private:
  void RebuildRelicRootData();

  FIELDS(RelicDatabase, relicCardDB)

  int numRolled = 0;
  Map<int, int> unlockedRelics;  // levels
};

}  // namespace Varnholt
