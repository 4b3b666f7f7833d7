#include "game/backend/battle_pass_service.h"

#include "game/backend/qov_app.h"
#include "game/backend/qov_http_path_const.h"

namespace Qov {

Task<ServiceResult<BattlePassSeasonDto>> BattlePassService::GetActiveBattlePass() {
  auto result = co_await _httpClient.GetDataAsync<BattlePassSeasonDto>(QovHttpPathConst::GetActiveBattlePass,
                                                                       {.requireAuth = false});
  if (result.Succeeded() && !result.data) result.error = ServiceError::DefaultError;
  if (result.data) std::ranges::stable_sort(result.data->milestones, {}, &BattlePassSeasonMilestoneDto::milestone);
  co_return result;
}

Task<ServiceResult<BattlePassParticipantDto>> BattlePassService::GetUserLeague() {
  return _httpClient.GetDataAsync<BattlePassParticipantDto>(QovHttpPathConst::GetUserBattlePass);
}

static Task<> Upload(QovHttpClient& client, QovApp& app, BattlePassParticipantDto progress) {
  auto result = co_await client.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::GetUserBattlePass,
                                                                     MethodType::Post, progress);
  if (!result.Succeeded()) app.MarkProfileChange(ProfileSyncTag::BattlePass, true);
}

void BattlePassService::SyncBattlePass(const std::optional<BattlePassParticipantDto>& dto) {
  if (dto) Upload(_httpClient, _app, *dto);
}

void BattlePassService::ResetUserBattlePass(int seasonId) {
  _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostResetUserBattlePass, MethodType::Post,
                                                   ResetBattlePassCommand{{}, seasonId});
}

Task<bool> BattlePassService::ClaimClaimedAdventureProgressionLevels(std::vector<int> levels, bool isFreemium) {
  auto& milestones = _app.extendPlayerProfile.battlePassParticipant.value().milestones;
  for (int level : levels) {
    auto claimed = std::ranges::find(milestones, level, &BattlePassParticipantMilestoneDto::milestone);
    if (claimed == milestones.end()) claimed = milestones.insert(claimed, {{}, level});
    (isFreemium ? claimed->freemium : claimed->premium) = true;
  }
  co_return true;
}

}  // namespace Qov
