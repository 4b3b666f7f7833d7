/// What designers wrote for the server, and what it needs of the tables that came with the game.
#pragma once
#include <mutex>

#include "engine/assets/asset.h"
#include "game/core/texts/localization_data.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/profile/battle_pass_records.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/island_ground.h"
#include "game/data/profile/league_records.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/shop_records.h"
#include "game/data/requests/notice_requests.h"
#include "game/data/tables/asset_configs.h"
#include "game/data/tables/building_configs.h"
#include "game/data/tables/chapter_pay.h"
#include "game/data/tables/drop_configs.h"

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
struct Islander : MatchMakingResponse {
  std::vector<PlayerHeroViewModel> heroes;  // of the team
  int attackPower = 0;
  FIELDS(Islander, heroes, attackPower)
};

struct GiftCode {
  int id = 0;
  std::string code;  // capitals don't matter
  std::optional<DateTime> until;
  std::vector<GameResource> rewards;
  FIELDS(GiftCode, id, code, until, rewards)
};

/// Amounts are those of the smallest castle: see `Content::AtCastle`.
struct RaidRules {
  std::vector<GameResource> spoils;    // of a whole base
  int stars = 12;                      // won with a raid
  std::vector<GameResource> defended;  // for a base that withstood
  int souls = 2;                       // left behind by each hero who fell there
  int shortest = 10;                   // seconds in which the strongest squad could raze a base
  int mostADay = 20;                   // that take a ticket
  float hoursBetweenVisits = 8;        // of islanders, to players who are away
  int mostVisits = 3;                  // that wait for them
  FIELDS(RaidRules, spoils, stars, defended, souls, shortest, mostADay, hoursBetweenVisits, mostVisits)
};

struct Design {
  std::vector<BuildingPlacementViewModel> firstBuildings;  // of a new player
  RaidRules raids;
  Seasons leagueSeasons, battlePassSeasons;
  int seasonStars = 50;  // with which everybody begins a season of the league
  std::vector<LeagueSeasonRankViewModel> leagueRanks;
  BattlePassSeasonDto battlePass;
  std::vector<NoticeBoardViewModel> notices;
  std::vector<GiftCode> giftCodes;
  Map<std::string, std::string> remoteValues;
  RemoteLocalizationText texts;
  FIELDS(Design, firstBuildings, raids, leagueSeasons, battlePassSeasons, seasonStars, leagueRanks, battlePass, notices,
         giftCodes, remoteValues, texts)
};

/// Each file of content/server says a part of it.
class DesignFile : public Asset, public Design {
  FIELDS(DesignFile)
};
ASSET_FOLDER(server, DesignFile)

/// Texts that take long to make, made once: anybody may ask for them as often as they like.
class MadeOnce {
public:
  std::string Get(const std::string& name, const std::function<std::string()>& make) const {
    std::scoped_lock hold(lock);
    auto [text, isNew] = texts.try_emplace(name);
    if (isNew) text->second = make();
    return text->second;
  }

private:
  mutable std::mutex lock;
  mutable std::unordered_map<std::string, std::string> texts;
};

/// Shared by all requests.
struct Content : Design {
  std::vector<GearModel> gears;
  std::vector<GameGachaRateDto> gachas;
  GetShopDataResponse shop;
  std::vector<GameBuildingConfig> buildings;
  std::vector<ChestItemDropRate> raidChests;
  std::vector<GameMatchDropChestByBuildingLevelConfig> chestsOfBuildings;
  std::vector<Islander> islanders;
  std::vector<IslandModule> islandModules;
  ChapterPay chapterPay;
  /// All that came with the game, read once: whoever copies a new pack over the old one takes that away from a backend
  /// that runs.
  Map<std::string, std::string> tables;
  std::vector<std::string> tableNames;
  std::string tableKey, tableVector;  // for what only the game should read
  MadeOnce documents;                 // by their path

  /// On the main thread, and without the tables.
  Content();
  /// On any thread: the game needn't wait for it.
  void ReadTables();
  // None when there is no such thing.
  const GameGachaRateDto* FindGacha(int id) const;
  const GameBuildingConfig* FindBuilding(int id) const;
  const ChestItemDropRate* FindRaidChest(int id) const;
  /// What is written for the smallest castle, as much as a battle pays in the chapter that goes with this one.
  std::vector<GameResource> AtCastle(int level, std::vector<GameResource> written) const;
};

struct Season {
  int number;
  DateTime start, end;
  std::string name;
};
Season SeasonAt(const Seasons& seasons, DateTime now);
Season SeasonNumbered(const Seasons& seasons, int number);  // from 1

}  // namespace Server
