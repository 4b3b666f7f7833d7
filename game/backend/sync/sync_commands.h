/// What the backend is told of each part of the profile: all of it, or what differs from the state that it confirmed
/// last.
#pragma once
#include "game/backend/sync/baselines.h"

namespace Qov {

// The etag is copied when a command is built, so it belongs to the same state of the profile as
// the values next to it. It stays empty if the profile has none.
struct SyncRequestBase : UpperCaseRecord {
  std::optional<DateTime> etag;  // of the last change

  SyncRequestBase() = default;
  explicit SyncRequestBase(const VnUserProfile& profile) : etag(profile.etag) {}
  FIELDS(SyncRequestBase, etag)
};

/// The command that brings the backend from any state of the baseline to this one. Throws when that takes a difference
/// and the backend's profile isn't known.
template <class Command>
Command CommandFor(const VnUserProfile& profile, const Baseline& baseline) {
  // Chosen at compile time by the constructors that a command has: one that can be made from the
  // profile alone is sent whole, and the baseline is ignored. Giving a difference command such a
  // constructor would silently turn it into a whole one. The other branch isn't instantiated for
  // whole commands, which have no constructor with three parameters.
  if constexpr (std::is_constructible_v<Command, const VnUserProfile&>) {
    return Command(profile);
  } else {
    // Taking an empty profile as the start instead would hide entries that the backend has and
    // this device no longer does.
    if (!baseline.lastState) throw std::logic_error("a difference needs something to differ from");
    // Uploads without an answer may or may not have arrived, so the backend can be in any of those
    // states. Say a value was confirmed as 1, sent as 2 without an answer, and is now 1 again:
    // compared with the confirmed state alone it would be left out, and the backend could stay at
    // 2. Here the unanswered state puts it into `named`, and the final command sends the 1.
    Command named;  // all entries that go along, changed or not
    // Each step hands its result to the next, so what an earlier unanswered state named is still
    // considered when the later ones are compared.
    for (const PartState& state : baseline.unanswered) named = Command(*baseline.lastState, *state, named);
    return Command(*baseline.lastState, profile, named);
  }
}

// ---- the parts

struct SyncBaseProfileCommand : SyncRequestBase {
  // These defaults are for a command made without a profile; the other constructor overwrites
  // both.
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

// The whole form, and the one that carries the gacha boxes.
struct SyncPlayerAssetCommand : SyncRequestBase {
  std::vector<PlayerCurrencyViewModel> currencies;
  std::vector<int> themeIds;
  std::vector<PlayerChestBoxViewModel> chests;
  std::vector<PlayerGachaBoxViewModel> gachaBoxes;
  std::vector<PlayerGain> gains;

  SyncPlayerAssetCommand() = default;
  explicit SyncPlayerAssetCommand(const VnUserProfile& profile);
  FIELDS(SyncPlayerAssetCommand, currencies, themeIds, chests, gachaBoxes, gains)
};
// Lists of the type SyncListDto hold differences, while themeIds is the full list even here.
struct SyncDiffPlayerAssetCommand : SyncRequestBase {
  SyncListDto<PlayerCurrencyViewModel> currencies;
  std::vector<int> themeIds;
  SyncListDto<PlayerChestBoxViewModel> chests;
  SyncListDto<PlayerGain> gains;

  // CommandFor needs the default constructor for the empty `named` that it begins with; the other
  // difference commands have one for the same reason.
  SyncDiffPlayerAssetCommand() = default;
  SyncDiffPlayerAssetCommand(const VnUserProfile& lastState, const VnUserProfile& profile,
                             const SyncDiffPlayerAssetCommand& named);
  FIELDS(SyncDiffPlayerAssetCommand, currencies, themeIds, chests, gains)
};

// Exists just as a whole, so CommandFor can build it without a confirmed state.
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
  std::vector<PlayerGearUse> gearUses;
  // Taken from the hero service when the command is built, not from the profile.
  float attackPower = 0;  // of the team

  SyncPlayerHeroesCommand() = default;
  explicit SyncPlayerHeroesCommand(const VnUserProfile& profile);
  FIELDS(SyncPlayerHeroesCommand, heroes, team, gears, gearUses, attackPower)
};
// The team is a single optional value and not a list, so it is sent in full beside the three
// differences.
struct SyncPlayerHeroesV2Command : SyncRequestBase {
  SyncListDto<PlayerHeroViewModel> heroes;
  std::optional<PlayerTeam> team;
  SyncListDto<PlayerGearViewModel> gears;
  SyncListDto<PlayerGearUse> gearUses;
  float attackPower = 0;

  SyncPlayerHeroesV2Command() = default;
  SyncPlayerHeroesV2Command(const VnUserProfile& lastState, const VnUserProfile& profile,
                            const SyncPlayerHeroesV2Command& named);
  FIELDS(SyncPlayerHeroesV2Command, heroes, team, gears, gearUses, attackPower)
};

// Both values go whole: the claimed levels are the full list, not those added since the last
// upload.
struct SyncAdventureLogCommand : SyncRequestBase {
  int adventureMedal = 0;
  std::vector<int> claimedAdventureProgressionLevels;

  SyncAdventureLogCommand() = default;
  explicit SyncAdventureLogCommand(const VnUserProfile& profile);
  FIELDS(SyncAdventureLogCommand, adventureMedal, claimedAdventureProgressionLevels)
};

struct SyncRpgCommand : SyncRequestBase {
  int rpgLevel = 0, rpgRound = 0, currentRpgLevel = 0, currentRpgRound = 0;
  // Starts below the 0 of the other levels and rounds, so a command without a profile doesn't read
  // as if level 0 had been claimed.
  int maxClaimRewardRpgLevel = -1, maxClaimRewardRpgRound = -1;
  int defenderRound = 1, defenderTowerLevel = 1, coinTowerLevel = 1, soulTowerLevel = 1;
  int currentTowerBossRound = 0, currentTowerBossLevel = 0;
  // Holds at most one entry, under keyOfRun. SyncDataCommand and SyncDiffDataCommand leave that
  // key out, so the run has one way to the backend.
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
// A key goes along if its value differs from the confirmed one or if an unanswered upload named
// it. If nothing differs and nothing is unanswered, the map is empty.
struct SyncDiffDataCommand : SyncRequestBase {
  Map<std::string, std::string> datas;  // new or changed; the backend keeps those that are gone

  SyncDiffDataCommand() = default;
  SyncDiffDataCommand(const VnUserProfile& lastState, const VnUserProfile& profile, const SyncDiffDataCommand& named);
  FIELDS(SyncDiffDataCommand, datas)
};

struct SyncDailyCommand : SyncRequestBase {
  PlayerDailyReward dailyRewardProfile;

  SyncDailyCommand() = default;
  explicit SyncDailyCommand(const VnUserProfile& profile);
  FIELDS(SyncDailyCommand, dailyRewardProfile)
};
// Compares inside the daily reward instead of replacing it as SyncDailyCommand does, and so
// depends on a confirmed state.
struct SyncDailyV2Command : SyncRequestBase {
  SyncDiffPlayerDailyReward dailyRewardProfile;

  SyncDailyV2Command() = default;
  SyncDailyV2Command(const VnUserProfile& lastState, const VnUserProfile& profile, const SyncDailyV2Command& named);
  FIELDS(SyncDailyV2Command, dailyRewardProfile)
};

struct SyncCarnivalCommand : SyncRequestBase {
  PlayerCarnivalQuest carnivalQuest;

  SyncCarnivalCommand() = default;
  explicit SyncCarnivalCommand(const VnUserProfile& profile);
  FIELDS(SyncCarnivalCommand, carnivalQuest)
};
// Relates to SyncCarnivalCommand in the same way: a difference within the quest data instead of
// all of it.
struct SyncCarnivalV2Command : SyncRequestBase {
  SyncDiffPlayerCarnivalQuest carnivalQuest;

  SyncCarnivalV2Command() = default;
  SyncCarnivalV2Command(const VnUserProfile& lastState, const VnUserProfile& profile,
                        const SyncCarnivalV2Command& named);
  FIELDS(SyncCarnivalV2Command, carnivalQuest)
};

// Has no whole counterpart here, so until a state is confirmed CommandFor throws for relics.
struct SyncRelicCommand : SyncRequestBase {
  int relicRoll = 0;
  SyncListDto<PlayerRelicDto> relics;

  SyncRelicCommand() = default;
  SyncRelicCommand(const VnUserProfile& lastState, const VnUserProfile& profile, const SyncRelicCommand& named);
  FIELDS(SyncRelicCommand, relicRoll, relics)
};

// As with the relics, there is just the difference form, and CommandFor needs a confirmed state
// for it.
struct SyncTraningCommand : SyncRequestBase {
  SyncListDto<PlayerTrainingHeroDto> trainingHeroes;

  SyncTraningCommand() = default;
  SyncTraningCommand(const VnUserProfile& lastState, const VnUserProfile& profile, const SyncTraningCommand& named);
  FIELDS(SyncTraningCommand, trainingHeroes)
};

}  // namespace Qov
