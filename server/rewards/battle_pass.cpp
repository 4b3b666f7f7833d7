/// The battle pass: a season of milestones, and how far each player came in it.
#include "server/content/content.h"
#include "server/net/handlers.h"

namespace Server {

static int SeasonNow(Call& call) { return SeasonAt(call.content.battlePassSeasons, call.sure).number; }

BattlePassSeasonDto GetBattlePass(Call& call) {
  const Season season = SeasonAt(call.content.battlePassSeasons, call.sure);
  BattlePassSeasonDto pass = call.content.battlePass;
  pass.id = season.number;
  pass.name = season.name;
  pass.startedAt = season.start, pass.endedAt = season.end;
  return pass;
}

BattlePassParticipantDto GetProgress(Call& call) {
  auto kept =
      call.data.Text("SELECT content FROM battle_passes WHERE player = ? AND season = ?", call.player, SeasonNow(call));
  return kept ? FromJson<BattlePassParticipantDto>(*kept) : BattlePassParticipantDto{{}, SeasonNow(call)};
}

/// Adds to what other devices have sent. A season that has ended, or not begun, takes nothing.
void SyncProgress(Call& call, const Value& progress) {
  if (progress.Size() == 0) return;  // somebody who has none yet
  BattlePassParticipantDto participant;
  FromValue(TypeOf<BattlePassParticipantDto>(), &participant, progress);
  if (participant.seasonId != SeasonNow(call)) return;
  ExpectAtMost(participant.milestones.size(), mostCompared);
  participant.ApplyRemoteBattlePass(GetProgress(call));
  ExpectAtMost(participant.milestones.size(), mostCompared);
  call.data.Do("INSERT OR REPLACE INTO battle_passes(player, season, content) VALUES(?, ?, ?)", call.player,
               participant.seasonId, ToJson(participant));
}

void ResetProgress(Call& call, const ResetBattlePassCommand& command) {
  call.data.Do("DELETE FROM battle_passes WHERE player = ? AND season = ?", call.player, command.seasonId);
}

}  // namespace Server
