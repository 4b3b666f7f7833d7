/// What the backend is told of each part of the profile: all of it, or what differs from the state that it confirmed
/// last. Made of the profile as it is at that moment.
#pragma once
#include "engine/reflection/static.h"
#include "game/data/profile/user_profile.h"

namespace Qov {

struct SyncRequestBase : UpperCaseRecord {
  std::optional<DateTime> etag;  // of the last change

  SyncRequestBase() = default;
  explicit SyncRequestBase(const VnUserProfile& profile) : etag(profile.etag) {}
  /// The backend has taken it in. False when that is not enough to know what it has: then it must be told again.
  bool OnCompleteSync() { return true; }
  /// It may have been taken in or not.
  void OnFailedSync() {}
  FIELDS(SyncRequestBase, etag)
};

/// Of a part that goes as differences. Each of these parts has a baseline of its own.
template <class Command>
struct SyncDiffBase : SyncRequestBase {
  static inline Static<std::shared_ptr<const VnUserProfile>> lastState;  // as the backend has it; none before a sign-in
  static inline Static<Command> unanswered;  // of the last one, if nobody knows whether it arrived

  SyncDiffBase() = default;
  explicit SyncDiffBase(const VnUserProfile& profile)
      : SyncRequestBase(profile), before(*lastState), told(std::make_shared<const VnUserProfile>(profile.Clone())) {}

  bool OnCompleteSync() {
    if (*lastState != before) return false;
    lastState = told;
    unanswered = Command();
    return true;
  }
  void OnFailedSync() { unanswered = static_cast<const Command&>(*this); }

protected:
  /// Throws when the backend's profile isn't known.
  const VnUserProfile& LastState() const {
    return before ? *before : throw std::logic_error("a difference needs something to differ from");
  }

private:
  std::shared_ptr<const VnUserProfile> before, told;
};

/// The backend has exactly this profile.
void SetLastStates(const VnUserProfile& profile);

// ---- the parts

struct SyncBaseProfileCommand : SyncRequestBase {
  int avatarId = 0, themeId = 1;
  int titleId = 1, frameId = 1, countryId = 1;  // there are no others
  std::optional<std::string> nickName;
  int dayOpenApp = 0;
  PurchaseProfile purchaseProfile;
  std::optional<std::string> timeGetStamina;

  SyncBaseProfileCommand() = default;
  explicit SyncBaseProfileCommand(const VnUserProfile& profile);
  FIELDS(SyncBaseProfileCommand, avatarId, themeId, titleId, frameId, countryId, nickName, dayOpenApp, purchaseProfile,
         timeGetStamina)
};

struct SyncPlayerAssetCommand : SyncRequestBase {
  std::vector<PlayerCurrencyViewModel> currencies;
  std::vector<int> themeIds;
  std::vector<PlayerChestBoxViewModel> chests;
  std::vector<PlayerGachaBoxViewModel> gachaBoxes;

  SyncPlayerAssetCommand() = default;
  explicit SyncPlayerAssetCommand(const VnUserProfile& profile);
  FIELDS(SyncPlayerAssetCommand, currencies, themeIds, chests, gachaBoxes)
};
struct SyncDiffPlayerAssetCommand : SyncDiffBase<SyncDiffPlayerAssetCommand> {
  SyncListDto<PlayerCurrencyViewModel> currencies;
  std::vector<int> themeIds;
  SyncListDto<PlayerChestBoxViewModel> chests;

  SyncDiffPlayerAssetCommand() = default;
  explicit SyncDiffPlayerAssetCommand(const VnUserProfile& profile);
  FIELDS(SyncDiffPlayerAssetCommand, currencies, themeIds, chests)
};

struct SyncPlayerMapCommand : SyncRequestBase {
  std::vector<MapModuleViewModel> moduleDatas;
  std::vector<SerializedVector2> bridgePositions, treePositions;
  int mapType = 0, castleLevel = 0;
  std::vector<BuildingPlacementViewModel> buildings;

  SyncPlayerMapCommand() = default;
  explicit SyncPlayerMapCommand(const VnUserProfile& profile);
  FIELDS(SyncPlayerMapCommand, moduleDatas, bridgePositions, treePositions, mapType, castleLevel, buildings)
};

struct SyncPlayerHeroesCommand : SyncRequestBase {
  std::vector<PlayerHeroViewModel> heroes;
  std::optional<PlayerTeam> team;
  std::vector<PlayerGearViewModel> gears;
  float attackPower = 0;  // of the team

  SyncPlayerHeroesCommand() = default;
  explicit SyncPlayerHeroesCommand(const VnUserProfile& profile);
  FIELDS(SyncPlayerHeroesCommand, heroes, team, gears, attackPower)
};
struct SyncPlayerHeroesV2Command : SyncDiffBase<SyncPlayerHeroesV2Command> {
  SyncListDto<PlayerHeroViewModel> heroes;
  std::optional<PlayerTeam> team;
  SyncListDto<PlayerGearViewModel> gears;
  float attackPower = 0;

  SyncPlayerHeroesV2Command() = default;
  explicit SyncPlayerHeroesV2Command(const VnUserProfile& profile);
  FIELDS(SyncPlayerHeroesV2Command, heroes, team, gears, attackPower)
};

struct SyncAdventureLogCommand : SyncRequestBase {
  int adventureMedal = 0;
  std::vector<int> claimedAdventureProgressionLevels;

  SyncAdventureLogCommand() = default;
  explicit SyncAdventureLogCommand(const VnUserProfile& profile);
  FIELDS(SyncAdventureLogCommand, adventureMedal, claimedAdventureProgressionLevels)
};

struct SyncRpgCommand : SyncRequestBase {
  int rpgLevel = 0, rpgRound = 0, currentRpgLevel = 0, currentRpgRound = 0;
  int maxClaimRewardRpgLevel = -1, maxClaimRewardRpgRound = -1;
  int defenderRound = 1, defenderTowerLevel = 1, coinTowerLevel = 1, soulTowerLevel = 1;
  int currentTowerBossRound = 0, currentTowerBossLevel = 0;
  Map<std::string, std::string> rpgDatas;  // the run in progress, if there is one

  SyncRpgCommand() = default;
  explicit SyncRpgCommand(const VnUserProfile& profile);
  FIELDS(SyncRpgCommand, rpgLevel, rpgRound, currentRpgLevel, currentRpgRound, maxClaimRewardRpgLevel,
         maxClaimRewardRpgRound, defenderRound, defenderTowerLevel, coinTowerLevel, soulTowerLevel,
         currentTowerBossRound, currentTowerBossLevel, rpgDatas)
};

// The small values, but for the run in progress.
struct SyncDataCommand : SyncRequestBase {
  Map<std::string, std::string> datas;

  SyncDataCommand() = default;
  explicit SyncDataCommand(const VnUserProfile& profile);
  FIELDS(SyncDataCommand, datas)
};
struct SyncDiffDataCommand : SyncDiffBase<SyncDiffDataCommand> {
  Map<std::string, std::string> datas;  // new or changed; the backend keeps those that are gone

  SyncDiffDataCommand() = default;
  explicit SyncDiffDataCommand(const VnUserProfile& profile);
  FIELDS(SyncDiffDataCommand, datas)
};

struct SyncDailyCommand : SyncRequestBase {
  PlayerDailyReward dailyRewardProfile;

  SyncDailyCommand() = default;
  explicit SyncDailyCommand(const VnUserProfile& profile);
  FIELDS(SyncDailyCommand, dailyRewardProfile)
};
struct SyncDailyV2Command : SyncDiffBase<SyncDailyV2Command> {
  SyncDiffPlayerDailyReward dailyRewardProfile;

  SyncDailyV2Command() = default;
  explicit SyncDailyV2Command(const VnUserProfile& profile);
  FIELDS(SyncDailyV2Command, dailyRewardProfile)
};

struct SyncCarnivalCommand : SyncRequestBase {
  PlayerCarnivalQuest carnivalQuest;

  SyncCarnivalCommand() = default;
  explicit SyncCarnivalCommand(const VnUserProfile& profile);
  FIELDS(SyncCarnivalCommand, carnivalQuest)
};
struct SyncCarnivalV2Command : SyncDiffBase<SyncCarnivalV2Command> {
  SyncDiffPlayerCarnivalQuest carnivalQuest;

  SyncCarnivalV2Command() = default;
  explicit SyncCarnivalV2Command(const VnUserProfile& profile);
  FIELDS(SyncCarnivalV2Command, carnivalQuest)
};

struct SyncRelicCommand : SyncDiffBase<SyncRelicCommand> {
  int relicRoll = 0;
  SyncListDto<PlayerRelicDto> relics;

  SyncRelicCommand() = default;
  explicit SyncRelicCommand(const VnUserProfile& profile);
  FIELDS(SyncRelicCommand, relicRoll, relics)
};

struct SyncTraningCommand : SyncDiffBase<SyncTraningCommand> {
  SyncListDto<PlayerTrainingHeroDto> trainingHeroes;

  SyncTraningCommand() = default;
  explicit SyncTraningCommand(const VnUserProfile& profile);
  FIELDS(SyncTraningCommand, trainingHeroes)
};

}  // namespace Qov
