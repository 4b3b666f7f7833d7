/// The battle pass: a season of milestones, each with a free and a paid reward, and how far the player got in it.
#pragma once
#include "engine/format/date_time.h"
#include "game/data/game_resource.h"

namespace Varnholt {

ENUM(BattlePassType, Freemium, Premium)

struct BattlePassSeasonMilestoneDto : UpperCaseRecord {
  int milestone = 0;
  int requiredTrophy = 0;
  std::optional<GameResource> freemiumReward, premiumReward;
  std::optional<GameResource> price;  // of skipping one level
  bool isBigReward = false;
  FIELDS(BattlePassSeasonMilestoneDto, milestone, requiredTrophy, freemiumReward, premiumReward, price, isBigReward)
};

struct BattlePassSeasonDto : UpperCaseRecord {
  int id = 0;
  std::string name;
  BattlePassType type = BattlePassType::Freemium;
  std::optional<GameResource> price;
  DateTime startedAt, endedAt;
  std::vector<BattlePassSeasonMilestoneDto> milestones;
  FIELDS(BattlePassSeasonDto, id, name, type, price, startedAt, endedAt, milestones)
};

/// Which rewards of a milestone were claimed.
struct BattlePassParticipantMilestoneDto : UpperCaseRecord {
  int milestone = 0;
  bool freemium = false, premium = false;
  FIELDS(BattlePassParticipantMilestoneDto, milestone, freemium, premium)
};

struct BattlePassParticipantDto : UpperCaseRecord {
  int seasonId = 0;
  int trophy = 0;
  bool isPremiumActived = false;
  std::vector<BattlePassParticipantMilestoneDto> milestones;
  /// To be changed; without any so far they are all open.
  BattlePassParticipantMilestoneDto& ClaimsOf(int milestone);
  /// Of one reward, whoever pays it.
  static std::string NameOf(int season, int milestone, bool isFree);
  /// Whatever either of the two has reached or claimed. Both are of one season.
  void ApplyRemoteBattlePass(const BattlePassParticipantDto& remote);
  FIELDS(BattlePassParticipantDto, seasonId, trophy, isPremiumActived, milestones)
};

}  // namespace Varnholt
