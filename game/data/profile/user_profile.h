#pragma once
#include "game/data/profile/carnival_quest.h"
#include "game/data/profile/daily_reward.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/rpg_index.h"
#include "game/data/profile/training_records.h"

namespace Varnholt {

struct PurchaseProfile : UpperCaseRecord {
  std::optional<DateTime> purchaseStarterPackAt;  // local time
  std::vector<int> purchasedPackIds;
  /// What either copy knows to be bought.
  void Merge(const PurchaseProfile& other) {
    purchaseStarterPackAt = std::max(purchaseStarterPackAt, other.purchaseStarterPackAt);
    for (int id : other.purchasedPackIds)
      if (!std::ranges::count(purchasedPackIds, id)) purchasedPackIds.push_back(id);
  }
  FIELDS(PurchaseProfile, purchaseStarterPackAt, purchasedPackIds)
};

struct CharacterGear {
  int characterId = 0;
  int64_t playerGearId = 0;
  bool operator==(const CharacterGear&) const = default;
};

/// Everything that is kept of a player, as one JSON document between device and backend. Chapters and stages count
/// from 0. Whoever changes it tells the session which part.
struct VnUserProfile {
  bool initialized = false;
  int avatarId = 0;
  std::optional<std::string> nickName;
  std::optional<int> star;
  int themeId = 0;
  std::vector<int> themeIds;
  int mapType = 0;
  int castleLevel = 1;
  int rpgLevel = 0;  // the highest chapter reached, and the stage in it
  std::optional<std::string> timeGetStamina;
  int rpgRound = 0;
  int currentRpgRound = 0, currentRpgLevel = 0;  // the run in progress
  int relicRoll = 0;
  int currentTowerBossRound = 1, currentTowerBossLevel = 1;
  int defenderRound = 1, defenderTowerLevel = 1;
  int maxClaimRewardRpgLevel = 0, maxClaimRewardRpgRound = 0;  // the furthest stage whose first win was rewarded
  int dayOpenApp = 0;                                          // of the year: the last day on which they played
  int coinTowerLevel = 0, soulTowerLevel = 0;
  std::vector<MapModuleViewModel> moduleDatas;
  std::vector<SerializedVector2> bridgePositions;
  std::vector<BuildingPlacementViewModel> buildings;
  std::vector<SerializedVector2> treePositions;
  std::vector<PlayerHeroViewModel> heroes;
  std::vector<PlayerChestBoxViewModel> chests;
  std::vector<PlayerGachaBoxViewModel> gachaBoxes;
  std::vector<PlayerCurrencyViewModel> currencies;
  std::vector<PlayerGearViewModel> gears;
  std::vector<PlayerGain> gains;        // of the last weeks
  std::vector<PlayerGearUse> gearUses;  // the same
  std::vector<PlayerRelicDto> relics;
  std::optional<PlayerTeam> team;
  std::optional<DateTime> etag;  // of the last change here, UTC
  int adventureMedal = 0, battlePassTrophy = 0;
  bool hasBattlePass = false;
  mutable Map<std::string, std::string> datas;  // small values of many features
  std::vector<int> claimedAdventureProgressionLevels;
  PurchaseProfile purchaseProfile;
  PlayerDailyReward dailyRewardProfile;
  PlayerCarnivalQuest carnivalQuest;
  PlayerTrainingHeroData trainingHeroData;
  std::vector<PlayerTrainingHeroDto> traningHeroes;

  /// As device and backend keep it: all fields, and what follows from them, which nobody reads back.
  Value Document() const;
  /// The baseline of a sync.
  VnUserProfile Clone() const { return *this; }

  // The campaign. Touched is the furthest stage entered; it is never lowered.
  RpgIndex HighestRpgIndex() const;
  RpgIndex CompleteRpgIndex() const;  // the last stage completed
  RpgIndex MaxClaimRpgIndex() const;
  RpgIndex TouchedRpgIndex() const;
  /// One for each stage that was ever completed.
  void RaiseAdventureMedal();
  int ClampDefenderRound() const;
  /// After the rewards of a stage were granted.
  void UpdateMaxPlayerRound(int level, int round);
  void UpdateTouchedRpg(int level, int round);
  /// Raises the highest stage, and begins the current run there.
  void UpdateRpg(int level, int round);
  /// Also lowers.
  void SetRpg(int level, int round);
  void UpdateCurrentRpg(int level, int round);
  void UpdateCurrentRpg(int round);
  void UpdateCurrentTower(int level, int round);
  void UpdateCurrentTower(int round);
  /// The chapter from 1, the stage from 0: "1-2".
  std::string GetCurrentRpgString() const;

  std::vector<CharacterGear> GetCharacterGears() const;
  void HandleGearOwnerChanged(int64_t gearId, int ownerId, GearType slot);
  void SetOpenGachaCount(int gachaBoxId, int openCount);

  /// The value kept under the key. Without one it is the default, which is then kept there; the default also stands in
  /// for a text that can't be read.
  template <class T>
  T GetSerialize(const std::string& key, const T& defaultValue) const {
    T value{};
    return ReadData(key, TypeOf<T>(), &value, &defaultValue) ? value : defaultValue;
  }

  static void Mark(FieldMarks& marks) { marks.UpperCaseNames(); }
  FIELDS(VnUserProfile, initialized, avatarId, nickName, star, themeId, themeIds, mapType, castleLevel, rpgLevel,
         timeGetStamina, rpgRound, currentRpgRound, currentRpgLevel, relicRoll, currentTowerBossRound,
         currentTowerBossLevel, defenderRound, defenderTowerLevel, maxClaimRewardRpgLevel, maxClaimRewardRpgRound,
         dayOpenApp, coinTowerLevel, soulTowerLevel, moduleDatas, bridgePositions, buildings, treePositions, heroes,
         chests, gachaBoxes, currencies, gears, gains, gearUses, relics, team, etag, adventureMedal, battlePassTrophy,
         hasBattlePass, datas, claimedAdventureProgressionLevels, purchaseProfile, dailyRewardProfile, carnivalQuest,
         trainingHeroData, traningHeroes)

private:
  bool ReadData(const std::string& key, const Type& type, void* value, const void* defaultValue) const;
  void HandeUpdateRpgLevel(int level, int round);
};

}  // namespace Varnholt
