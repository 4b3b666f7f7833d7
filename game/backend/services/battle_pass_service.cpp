/*
 * Fetches the active season and the player's progress, uploads that progress and marks levels as
 * claimed in the local copy. Both uploads save first and compare the app's player id across their
 * waits, because another player may have signed in meanwhile and must not receive this one's
 * progress.
 */
#include "game/backend/services/battle_pass_service.h"

#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/unpaid_claims.h"

namespace Qov {

Task<ServiceResult<BattlePassSeasonDto>> BattlePassService::GetActiveBattlePass() {
  auto result = co_await _httpClient.GetDataAsync<BattlePassSeasonDto>(QovHttpPathConst::GetActiveBattlePass,
                                                                       {.requireAuth = false});
  // No season arrives as a success without data; callers get it as an error and need no second
  // test.
  if (result.Succeeded() && !result.data) result.error = ServiceError::DefaultError;
  if (result.data) std::ranges::stable_sort(result.data->milestones, {}, &BattlePassSeasonMilestoneDto::milestone);
  co_return result;
}

Task<ServiceResult<BattlePassParticipantDto>> BattlePassService::GetUserLeague() {
  return _httpClient.GetDataAsync<BattlePassParticipantDto>(QovHttpPathConst::GetUserBattlePass);
}

Task<> BattlePassService::SyncBattlePass(std::optional<BattlePassParticipantDto> dto) {
  if (!dto) co_return;
  // Stored before waiting for the turn, so whichever call goes next sends the newest state: if A
  // and then B arrive during an upload, the next one sends B.
  latest = std::move(dto);
  const std::string player = _app.id;
  const auto hold = co_await turn.Take();
  if (!hold || _app.id != player) co_return;
  // Copied, since a later call may replace `latest` while this one is suspended.
  const BattlePassParticipantDto progress = *latest;
  const RequestOptions options{.cancellation = _app.UploadRetries()};
  co_await _app.SaveBeforeUpload();  // with the rewards of what it marks as claimed
  if (_app.id != player) co_return;
  auto result = co_await _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::GetUserBattlePass,
                                                                          MethodType::Post, progress, options);
  // After a change of player the mark would land on the wrong profile, so it is left out.
  if (!result.Succeeded() && _app.id == player) _app.MarkProfileChange(ProfileSyncTag::BattlePass, true);
}

Task<bool> BattlePassService::HandIn(BattlePassParticipantDto progress) {
  const std::string player = _app.id;
  co_await _app.SaveBeforeUpload();  // with the rewards of what it marks as claimed
  if (_app.id != player) co_return false;
  const auto answer = co_await _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::GetUserBattlePass,
                                                                                MethodType::Post, progress);
  // A refusal counts as handed in, too: the backend was reached and has decided.
  co_return answer.Succeeded() || UnpaidClaims::IsRefused(answer);
}

void BattlePassService::ResetUserBattlePass(int seasonId) {
  _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostResetUserBattlePass, MethodType::Post,
                                                   ResetBattlePassCommand{{}, seasonId});
}

Task<bool> BattlePassService::ClaimClaimedAdventureProgressionLevels(std::vector<int> levels, bool isFreemium) {
  for (int level : levels) {
    // `value()` throws when the app holds no progress, so it has to be there before anybody
    // claims.
    auto& claims = _app.extendPlayerProfile.battlePassParticipant.value().ClaimsOf(level);
    (isFreemium ? claims.freemium : claims.premium) = true;
  }
  co_return true;
}

}  // namespace Qov
