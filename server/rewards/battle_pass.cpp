/// The battle pass: a season of milestones, and how far each player came in it.
#include "server/rewards/battle_pass.h"

#include "server/content/content.h"
#include "server/net/handlers.h"
#include "server/players/profile.h"
#include "server/rewards/claims.h"

namespace Server {

static constexpr const char* settled = "pass";  // the claim of a season whose rest has been paid

static int SeasonNow(Call& call) { return SeasonAt(call.content.battlePassSeasons, call.sure).number; }

BattlePassSeasonDto GetBattlePass(Call& call) {
  const Season season = SeasonAt(call.content.battlePassSeasons, call.sure);
  BattlePassSeasonDto pass = call.content.battlePass;
  pass.id = season.number;
  pass.name = season.name;
  pass.startedAt = season.start, pass.endedAt = season.end;
  return pass;
}

static std::optional<BattlePassParticipantDto> ProgressIn(Call& call, int season) {
  auto kept = call.data.Text("SELECT content FROM battle_passes WHERE player = ? AND season = ?", call.player, season);
  return kept ? std::optional(FromJson<BattlePassParticipantDto>(*kept)) : std::nullopt;
}

BattlePassParticipantDto GetProgress(Call& call) {
  const int season = SeasonNow(call);
  return ProgressIn(call, season).value_or(BattlePassParticipantDto{{}, season});
}

static void Keep(Call& call, const BattlePassParticipantDto& progress) {
  call.data.Do("INSERT OR REPLACE INTO battle_passes(player, season, content) VALUES(?, ?, ?)", call.player,
               progress.seasonId, ToJson(progress));
}

/// Everything that was reached and not claimed; it is claimed from then on. A phone that has claimed some of it without
/// a network finds it under the same name, and what was paid under that name counts as claimed.
static void ClaimAll(Call& call, BattlePassParticipantDto& progress, std::vector<GameResource>& rewards) {
  Profile profile(call.data, call.player);
  const int chapter = profile.Get(&VnUserProfile::rpgLevel);
  std::vector<PlayerGain> gains = profile.Get(&VnUserProfile::gains);
  auto claim = [&](bool& isClaimed, const std::optional<GameResource>& reward, const std::string& name) {
    if (std::exchange(isClaimed, true) || !reward || std::ranges::count(gains, name, &PlayerGain::name)) return;
    const GameResource grown = call.content.chapterPay.Grown(*reward, chapter);
    MergeReward(rewards, grown);
    if (grown.itemCategory != ItemCategory::Currency) return;
    PlayerGain& gain = gains.emplace_back();
    gain.name = name, gain.day = PlayerDailyReward::DayNumber(call.now);
    gain.amounts[grown.id] = grown.amount;
  };
  for (const BattlePassSeasonMilestoneDto& level : call.content.battlePass.milestones) {
    if (level.requiredTrophy > progress.trophy) continue;
    BattlePassParticipantMilestoneDto& claims = progress.ClaimsOf(level.milestone);
    auto nameOf = [&](bool isFree) {
      return BattlePassParticipantDto::NameOf(progress.seasonId, level.milestone, isFree);
    };
    claim(claims.freemium, level.freemiumReward, nameOf(true));
    if (progress.isPremiumActived) claim(claims.premium, level.premiumReward, nameOf(false));
  }
  profile.Set(&VnUserProfile::gains, gains);
}

void SettlePasses(Call& call) {
  std::vector<int> ended;
  for (Rows rows =
           call.data.Find("SELECT season FROM battle_passes WHERE player = ?1 AND season < ?2 AND season NOT IN "
                          "(SELECT id FROM claims WHERE player = ?1 AND what = ?3) ORDER BY season",
                          call.player, SeasonNow(call), settled);
       rows.Next();)
    ended.push_back(int(rows.Number(0)));
  std::vector<GameResource> rewards;
  for (int season : ended) {
    BattlePassParticipantDto progress = *ProgressIn(call, season);
    ClaimAll(call, progress, rewards);
    Keep(call, progress);
    Claim(call, settled, season, ServiceError::Validation);
  }
  if (!rewards.empty()) LeaveNotice(call.data, call.player, {{}, 0, std::move(rewards), "", "NOTICE_PASS"});
}

/// Adds to what other devices have sent. What comes late of a season that has ended is settled with the next sign-in.
void SyncProgress(Call& call, const Value& progress) {
  if (progress.Size() == 0) return;  // somebody who has none yet
  BattlePassParticipantDto participant;
  FromValue(TypeOf<BattlePassParticipantDto>(), &participant, progress);
  if (participant.seasonId < 1 || participant.seasonId > SeasonNow(call)) return;
  ExpectAtMost(participant.milestones.size(), mostCompared);
  if (const auto kept = ProgressIn(call, participant.seasonId)) participant.ApplyRemoteBattlePass(*kept);
  ExpectAtMost(participant.milestones.size(), mostCompared);
  Keep(call, participant);
  call.data.Do("DELETE FROM claims WHERE player = ? AND what = ? AND id = ?", call.player, settled,
               participant.seasonId);
}

void ResetProgress(Call& call, const ResetBattlePassCommand& command) {
  call.data.Do("DELETE FROM battle_passes WHERE player = ? AND season = ?", call.player, command.seasonId);
}

}  // namespace Server
