/// Bodies of requests about the profile, and of their answers.
#pragma once
#include "engine/format/date_time.h"
#include "game/data/profile/league_records.h"
#include "game/data/profile/profile_records.h"

namespace Varnholt {

/// Puts a new player's island into the backend.
struct SetupProfileCommand : UpperCaseRecord {
  std::optional<std::string> nickName;
  int mapType = 0;
  std::vector<MapModuleViewModel> moduleDatas;
  std::vector<SerializedVector2> bridgePositions;
  std::vector<BuildingPlacementViewModel> buildings;
  // The constructor with arguments sets the current time. As one of the FIELDS it goes into the
  // text, so commands made from the same arguments at different moments can have different hashes.
  DateTime etag;  // UTC

  // The constructor below would otherwise take the implicit default one away.
  SetupProfileCommand() = default;
  /// Made now; an empty name is none.
  SetupProfileCommand(std::string nickName, int mapType, std::vector<MapModuleViewModel> moduleDatas,
                      std::vector<SerializedVector2> bridgePositions,
                      std::vector<BuildingPlacementViewModel> buildings);
  bool operator==(const SetupProfileCommand& other) const { return Equal(*this, other); }
  /// For the log: "SetupProfileCommand { NickName = Hero, MapType = 1, ... }".
  std::string ToString() const;
  FIELDS(SetupProfileCommand, nickName, mapType, moduleDatas, bridgePositions, buildings, etag)
};

struct SaveMapBuildingsCommand : UpperCaseRecord {
  std::vector<BuildingPlacementViewModel> buildings;
  bool operator==(const SaveMapBuildingsCommand& other) const { return Equal(*this, other); }
  std::string ToString() const;
  FIELDS(SaveMapBuildingsCommand, buildings)
};

// Adds no field of its own: the five hero slots are those of `PlayerTeam`.
struct UpdatePlayerTeamCommand : PlayerTeam {
  FIELDS(UpdatePlayerTeamCommand)
};

// The two fields are independent here: a step of `finished` doesn't set `isCompletedFtue`.
struct UpdateFtueStatusCommand : UpperCaseRecord {
  static constexpr int finished = 99;  // as its step
  int ftueStep = 0;
  bool isCompletedFtue = false;
  FIELDS(UpdateFtueStatusCommand, ftueStep, isCompletedFtue)
};

struct ClaimAdventureProgressionCommand : UpperCaseRecord {
  std::vector<int> levels;
  // Order counts: {1, 2} and {2, 1} aren't equal.
  bool operator==(const ClaimAdventureProgressionCommand&) const = default;
  FIELDS(ClaimAdventureProgressionCommand, levels)
};

struct UserClan {
  std::string clanName, clanRegency, clanIcon;
  FIELDS(UserClan, clanName, clanRegency, clanIcon)
};
/// What players see of each other.
struct VnPublicUserProfile : UpperCaseRecord {
  int avatarId = 0, themeId = 0, titleId = 0, frameId = 0, countryId = 0;
  std::string nickName;
  float mmrWinRate = 0, mmr = 0, leagueWinRate = 0;
  // No value is different from any rank, so check it before use.
  std::optional<GameLeagueRank> leagueRank;
  int attackerPower = 0, defenderPower = 0;
  std::vector<int> teamHeroIds, activeHeroIds;
  UserClan clan;
  FIELDS(VnPublicUserProfile, avatarId, themeId, titleId, frameId, countryId, nickName, mmrWinRate, mmr, leagueWinRate,
         leagueRank, attackerPower, defenderPower, teamHeroIds, activeHeroIds, clan)
};

}  // namespace Varnholt

// Matches exactly these two types; a further command has to be named here and needs a `ToString`.
// Commands that are equal must give the same text, or an unordered container could hold one of
// them twice.
template <class Record>
  requires(std::same_as<Record, Varnholt::SetupProfileCommand> ||
           std::same_as<Record, Varnholt::SaveMapBuildingsCommand>)
struct std::hash<Record> {
  // Each call writes the whole command as text, so the cost grows with its modules and buildings.
  size_t operator()(const Record& record) const { return std::hash<std::string>()(record.ToString()); }
};
