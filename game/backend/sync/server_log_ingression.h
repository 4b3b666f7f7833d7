/*
 * Defines the two kinds of log entry and the singleton that holds them between batches. Callers
 * use the static enqueue methods; the frame and quit hooks pass the queues on through ForwardLog.
 */
#pragma once
#include "engine/data/value.h"
#include "engine/format/date_time.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Qov {

struct PlayerActionLogVm : UpperCaseRecord {
  std::string action, subAction;  // "Update", "LevelupHero"
  std::string parameters;         // JSON
  std::string subject;            // "Hero"
  DateTime createdAt;
  FIELDS(PlayerActionLogVm, action, subAction, parameters, subject, createdAt)
};

// The caller supplies all three amounts; they are recorded as given, not calculated from one
// another.
struct ResourceChangeLogVm : UpperCaseRecord {
  ItemCategory itemCategory = ItemCategory::Currency;
  // The CurrencyType as a number, which has its meaning only together with itemCategory.
  int iId = 0;  // of the currency
  int beforeAmount = 0, amount = 0, afterAmount = 0;
  std::string action;  // why
  DateTime createdAt;
  FIELDS(ResourceChangeLogVm, itemCategory, iId, beforeAmount, amount, afterAmount, action, createdAt)
};

/// Parameters that the backend's reports know by these names. Others are kept as they come.
ENUM(GameActionLogParamaterKey, Currencies, Buildings, Heroes, Modules, Bridges, MapType, TreePositions, FtueStep,
     IsCompletedFtue, CloudPlayerId, GameVersion, SubjectId, SubjectIds, InventoryChanged, LeagueRank, AddExp, SubExp,
     Type, Id, OrderId, WildCards, ConsumeItems, AddItems, AddWildCards, SubWhiteCards, AddHeroLevelTo,
     ResetHeroLevelFrom, BodyPart, AddBodyPartLevelTo, Stage, GameId, Team, MatchStatus, PvpResult, GameStar,
     RemainEnergy, Teamcomp, Avatar, AdminOidcId, NickName, CastleLevel, LockReason, LockToDate, LockKind, Email,
     IpAddress, UserAgent, UaPlatform, UaMobile, IpCountry, UaVersion, Count, TimeAction, MkpScholarshipId, AddHeroes,
     RemoveSubAccHeroes, TournamentId, SourceAction, AdminOidc, UtmSource, UtmCampaign, UtmMedium, UtmContent,
     EnginePlatform, RemoveAssets, AttackerRewards, DefenderRewards, ResultUpdateAssets, ShopPackageId, FromValue,
     ToValue, AttackerId, DefenderId, AttackerFormation, DefenderFormation, AttackerStarReceive, DefenderStarReceive,
     AttackerStarAfter, DefenderStarAfter, AttackerLeaguePointAfter, Reason, ReasonRef, LeagueStarReceive,
     LeagueStarAfter, LeagueSeasonId, LeagueUnlockRank, LeagueRanks, LeagueCreateProfile)

/// Tells the backend what signed-in players do and where their currencies go, a batch at a time. What doesn't arrive is
/// lost.
class ServerLogIngression : public FastSingleton<ServerLogIngression> {
public:
  // Does nothing while nobody is signed in. The parameters become JSON and the time is taken at
  // the call, so an entry describes the moment of the action and not that of the upload.
  static void EnqueueLog(const std::string& action, const std::string& subAction, const std::string& subject,
                         Value::Table data);
  static void EnqueueCurrencyChangeLog(CurrencyType type, int beforeAmount, int amount, int afterAmount,
                                       const std::string& action);
  // Leaves the cooldown alone: a call from elsewhere doesn't put off the next regular batch.
  void ForwardLog();

  // The wait starts again after each batch, even if both queues were empty.
  void OnFrame() override;
  // Without this, whatever was queued since the last batch would never be handed over.
  void OnQuit() override { ForwardLog(); }

private:
  // Both queues keep the order of the calls, and ForwardLog empties them together.
  std::vector<PlayerActionLogVm> playerActionLogs;
  std::vector<ResourceChangeLogVm> resourceChangeLogs;
  float cooldown = 0;  // seconds since the last batch
  FIELDS(ServerLogIngression)
};

}  // namespace Qov
