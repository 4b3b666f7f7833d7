#include "game/progression/battle_pass/battle_pass_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/files/cache_helper.h"

namespace Varnholt {

void BattlePassManager::LoadData(const std::optional<BattlePassSeasonDto>& season,
                                 const std::optional<BattlePassParticipantDto>& participant) {
  Qov::QovApp& app = Qov::QovApp::Instance();
  std::optional<BattlePassParticipantDto>& progress = app.extendPlayerProfile.battlePassParticipant;
  app.extendPlayerProfile.battlePassSeason = season;
  if (!season)
    progress = BattlePassParticipantDto{.seasonId = -1};
  else if (participant && progress && participant->seasonId == progress->seasonId)
    progress->ApplyRemoteBattlePass(*participant);
  else
    progress = participant ? *participant : BattlePassParticipantDto{.seasonId = season->id};

  if (season) CacheHelper::SetDataAsync(CacheHelper::CacheBattlePassSeason, *season, season->endedAt);
  CacheHelper::SetDataAsync(CacheHelper::CacheBattlePassPlayer, *progress, TimeSpan::FromMinutes(1));
  app.SaveExtendLocalProfile();
}

int BattlePassManager::GetTrophy() {
  const auto& progress = Qov::QovApp::Instance().extendPlayerProfile.battlePassParticipant;
  return progress ? progress->trophy : 0;
}

}  // namespace Varnholt
