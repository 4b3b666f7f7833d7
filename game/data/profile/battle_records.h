/// What matchmaking, raids and their results say between game and backend.
#pragma once
#include "engine/data/guid.h"
#include "engine/format/date_time.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// Seen from the attacker.
ENUM(GameMatchStatus, INIT, WIN, LOSE, QUIT)

struct MatchmakingCommand {
  FIELDS(MatchmakingCommand)
};

// Both readings of the text are sent: "123" gives the nickname "123" and the id 123, while "Bob"
// leaves the id empty.
struct StartPvpWithUserCommand : UpperCaseRecord {
  // Must stay declared before id: members are initialised in this order, and id is parsed from
  // nickName once the text has been moved into it.
  std::string nickName;
  std::optional<int> id;  // the same text, when it is a number
  Guid revengeMatchId;    // the match that this attack answers, if any

  StartPvpWithUserCommand() = default;
  StartPvpWithUserCommand(std::string text, Guid revengeMatchId);
  FIELDS(StartPvpWithUserCommand, nickName, id, revengeMatchId)
};

struct PlayerProfileOverview : UpperCaseRecord {
  std::string nickName;
  int avatarId = 0;
  // Empty is kept apart from a count of 0.
  std::optional<int> star;
  int64_t id = 0;
  int themeId = 1;
  int role = 0;  // 0 is a real player
  FIELDS(PlayerProfileOverview, nickName, avatarId, star, id, themeId, role)
};

struct PlayerMapModuleDto : UpperCaseRecord {
  float x = 0, y = 0;
  std::vector<int> removedIndices;
  std::string variantId;
  FIELDS(PlayerMapModuleDto, x, y, removedIndices, variantId)
};

struct PlayerMapBuildingDto : UpperCaseRecord {
  int id = 0;
  float x = 0, y = 0;
  int buildingId = 0;
  MapModuleType module = MapModuleType::Castle;
  FIELDS(PlayerMapBuildingDto, id, x, y, buildingId, module)
};

/// Another player's base.
struct PlayerFormation : UpperCaseRecord {
  int themeId = 1;
  int castleLevel = 0;
  // A base may lack any of them; Modules() then has null in that place, so the position still
  // tells which module is meant.
  std::optional<PlayerMapModuleDto> castle, outskirt, frontier;
  std::vector<PlayerMapBuildingDto> buildings;
  std::vector<SerializedVector2> bridges;
  /// Castle, outskirt, frontier; also those that are missing.
  std::array<const PlayerMapModuleDto*, 3> Modules() const;
  FIELDS(PlayerFormation, themeId, castleLevel, castle, outskirt, frontier, buildings, bridges)
};

// Both parts may be empty, so check them before use.
struct MatchMakingResponse {
  Guid matchId;
  std::optional<PlayerProfileOverview> defender;
  std::optional<PlayerFormation> playerFormation;
  // Without UpperCaseRecord as its base the record asks for upper-case names itself. The second
  // mark gives playerFormation the name defenderFormation in the data, so renaming the member
  // means changing the first string too.
  static void Mark(FieldMarks& marks) {
    marks.UpperCaseNames();
    marks.Name("playerFormation", "defenderFormation");
  }
  FIELDS(MatchMakingResponse, matchId, defender, playerFormation)
};

struct SubmitBattleHeroDto : UpperCaseRecord {
  int heroId = 0;
  float hpPercent = 0;  // 0 to 1
  // Nothing here ties it to hpPercent, so whoever fills the record has to set both to match.
  bool dead = false;
  SerializedVector3 position;
  FIELDS(SubmitBattleHeroDto, heroId, hpPercent, dead, position)
};
// FIELDS names only the level added here; the other four are listed by the base.
struct BattleHeroResultDto : SubmitBattleHeroDto {
  int level = 0;
  FIELDS(BattleHeroResultDto, level)
};

struct SubmitBattleResultCommand : UpperCaseRecord {
  Guid matchId;
  // INIT is none of the outcomes, so the sender has to set the real one before submitting.
  GameMatchStatus status = GameMatchStatus::INIT;
  int attackerStar = 0, defenderStar = 0;
  // A fraction, not a number up to 100: half a base destroyed is 0.5.
  float completePercentage = 0;  // 0 to 1
  std::vector<SubmitBattleHeroDto> heroes;
  // An entry {2, 3} means three chests of kind 2.
  Map<int, int> receivedChests;  // how many of each kind
  FIELDS(SubmitBattleResultCommand, matchId, status, attackerStar, defenderStar, completePercentage, heroes,
         receivedChests)
};

// Level and round stand in place of a match id. The rewards travel with the command, whereas
// SubmitBattleResultCommand has no field for them.
struct SubmitPveBattleResultCommand : UpperCaseRecord {
  int level = 0, round = 0;
  GameMatchStatus status = GameMatchStatus::INIT;
  int attackerStar = 0, defenderStar = 0;
  float completePercentage = 0;
  std::vector<SubmitBattleHeroDto> heroes;
  Map<int, int> receivedChests;
  std::vector<GameResource> rewards;
  FIELDS(SubmitPveBattleResultCommand, level, round, status, attackerStar, defenderStar, completePercentage, heroes,
         receivedChests, rewards)
};

struct SubmitBattleResultResponse : UpperCaseRecord {
  std::vector<GameResource> rewards;
  int star = 0;
  FIELDS(SubmitBattleResultResponse, rewards, star)
};

struct GetPlayerBattleReponseItem : UpperCaseRecord {
  int64_t id = 0;
  std::string nickName;
  int avatarId = 0;
  // Each may be empty, which is not the same as 0.
  std::optional<int> star, successfullAttack, successfulDefense;
  FIELDS(GetPlayerBattleReponseItem, id, nickName, avatarId, star, successfullAttack, successfulDefense)
};

// An attack that the player made, so the other side is the defender.
struct PlayerAttackPvpBattleRecord : UpperCaseRecord {
  Guid matchId;
  DateTime createdAt;
  GameMatchStatus status = GameMatchStatus::INIT;
  std::optional<PlayerProfileOverview> defender;
  std::vector<BattleHeroResultDto> heroes;
  int defenderStar = 0;
  FIELDS(PlayerAttackPvpBattleRecord, matchId, createdAt, status, defender, heroes, defenderStar)
};

struct PlayerDefenseBattleResponse : UpperCaseRecord {
  Guid matchId;
  DateTime createdAt;
  // Still told from the attacking side: WIN in this record means that the player's own base lost.
  GameMatchStatus status = GameMatchStatus::INIT;
  std::optional<PlayerProfileOverview> attacker;
  std::vector<BattleHeroResultDto> heroes;
  int defenderStar = 0;
  int defendPower = 0, attackPower = 0;
  float completePercentage = 0;
  std::vector<GameResource> defenderRewards;
  // Independent of each other: having received the rewards says nothing about whether the attack
  // was or can be answered.
  bool isReceivedRewards = false, isRevenged = false, revengeable = false;
  FIELDS(PlayerDefenseBattleResponse, matchId, createdAt, status, attacker, heroes, defenderStar, defendPower,
         attackPower, completePercentage, defenderRewards, isReceivedRewards, isRevenged, revengeable)
};

}  // namespace Varnholt
