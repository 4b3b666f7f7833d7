/// What designers wrote for the server, and what it needs of the tables that came with the game.
#pragma once
#include "engine/assets/asset.h"
#include "game/backend/services/notice_board_service.h"
#include "game/core/texts/localization_data.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/profile/battle_pass_records.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/league_records.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/shop_records.h"
#include "game/data/tables/asset_configs.h"
#include "game/data/tables/building_configs.h"

namespace Server {

using namespace Qov;

/// They follow one another without a gap.
struct Seasons {
  DateTime first;
  int days = 28;
  std::vector<std::string> names;  // take turns
  FIELDS(Seasons, first, days, names)
};

/// Somebody who lives on an island near by, and is always there to be raided.
struct Islander {
  std::string name;
  int avatar = 1, stars = 0, power = 0;
  int base = 0;  // which of those in the balance
  FIELDS(Islander, name, avatar, stars, power, base)
};

struct GiftCode {
  int id = 0;
  std::string code;  // capitals don't matter
  std::optional<DateTime> until;
  std::vector<GameResource> rewards;
  FIELDS(GiftCode, id, code, until, rewards)
};

struct RaidRules {
  std::vector<GameResource> spoils;    // of a whole base, for each level of its castle
  int stars = 12;                      // won with a raid
  int reach = 80;                      // opponents have so many stars more or fewer
  std::vector<GameResource> defended;  // for a base that withstood, for each level of its castle
  int souls = 5;                       // left behind by each hero who fell there
  float hoursBetweenVisits = 8;        // of islanders, to players who are away
  int mostVisits = 3;                  // that wait for them
  FIELDS(RaidRules, spoils, stars, reach, defended, souls, hoursBetweenVisits, mostVisits)
};

struct Design {
  std::vector<BuildingPlacementViewModel> firstBuildings;  // of a new player
  std::vector<Islander> islanders;
  RaidRules raids;
  Seasons leagueSeasons, battlePassSeasons;
  std::vector<LeagueSeasonRankViewModel> leagueRanks;
  BattlePassSeasonDto battlePass;
  std::vector<NoticeBoardViewModel> notices;
  std::vector<GiftCode> giftCodes;
  Map<std::string, std::string> remoteValues;
  RemoteLocalizationText texts;
  FIELDS(Design, firstBuildings, islanders, raids, leagueSeasons, battlePassSeasons, leagueRanks, battlePass, notices,
         giftCodes, remoteValues, texts)
};

/// Each file of content/server says a part of it.
class DesignFile : public Asset, public Design {
  FIELDS(DesignFile)
};
ASSET_FOLDER(server, DesignFile)

/// Shared by all requests.
struct Content : Design {
  std::vector<GearModel> gears;
  std::vector<GameGachaRateDto> gachas;
  GetShopDataResponse shop;
  std::vector<GameBuildingConfig> buildings;
  std::vector<MatchMakingResponse> bases;
  std::string tableKey, tableVector;  // for what only the game should read

  /// On the main thread, and without the tables.
  Content();
  /// On any thread: the game needn't wait for it.
  void ReadTables();
  // None when there is no such thing.
  const GameGachaRateDto* FindGacha(int id) const;
  const GameBuildingConfig* FindBuilding(int id) const;
};

/// The one that is on.
struct Season {
  int number;
  DateTime start, end;
  std::string name;
};
Season SeasonAt(const Seasons& seasons, DateTime now);

}  // namespace Server
