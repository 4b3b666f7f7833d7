#include "engine/files/preferences.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/pvp/data_league_manager.h"

namespace Qov {

using namespace QovHttpPathConst;

namespace {

constexpr const char* lastAnswerKey = "LastFetchAllProfile";
constexpr const char* overtakenKey = "OvertakenPlayer";
constexpr double longestAway = 5;  // minutes since the last change of a profile that may stand in for the backend's

struct UserProfileAllViewModel : UpperCaseRecord {
  std::shared_ptr<VnUserProfile> profile;
  std::optional<TakenUploads> taken;
  std::shared_ptr<VnUserProfile> inCopy;
  std::vector<BroughtProfile> brought;
  std::optional<PlayerLeagueResponse> league;
  GetShopDataResponse shop;
  std::optional<LeagueSeasonViewModel> leagueSeason;
  std::optional<BattlePassSeasonDto> battlePass;
  std::optional<BattlePassParticipantDto> battlePassParticipant;
  PlayerNoticeBoardResponse noticeBoard;
  int64_t playerId = 0;  // whose answer it was, once it is kept
  FIELDS(UserProfileAllViewModel, profile, taken, inCopy, brought, league, shop, leagueSeason, battlePass,
         battlePassParticipant, noticeBoard, playerId)
};

void HandOut(const UserProfileAllViewModel& answer) {
  if (ShopDataManager::Exists()) ShopDataManager::Instance()->LoadData(answer.shop);
  if (DataLeagueManager::Exists()) DataLeagueManager::Instance()->LoadData(answer.leagueSeason, answer.league);
  if (BattlePassManager::instance)
    BattlePassManager::instance->LoadData(answer.battlePass, answer.battlePassParticipant);
}

/// The last one that this player got. A damaged one counts as missing.
std::optional<UserProfileAllViewModel> LastAnswer(int64_t playerId) {
  try {
    auto answer = FromJson<UserProfileAllViewModel>(Preferences::GetText(lastAnswerKey, "{}"));
    if (answer.playerId == playerId) return answer;
  } catch (const DataError&) {
  }
  return {};
}

/// False when the backend has yet to hear what this device knows of a season that has ended, and can't be reached.
Task<bool> HandInEndedPass(QovApp& app) {
  const VnExtendPlayerProfile kept = app.IsPlaying(app.id) ? app.extendPlayerProfile : app.LoadExtendProfile(app.id);
  // The game's clock may not have heard yet how long the phone was off.
  const DateTime now = std::max(WorldTimeAPI::GetCurrentUtcDateTime(), DateTime::UtcNow());
  if (!kept.battlePassParticipant || !kept.battlePassSeason || now < kept.battlePassSeason->endedAt) co_return true;
  co_return co_await app.battlePassService.HandIn(*kept.battlePassParticipant);
}

Task<ServiceResult<UserProfileAllViewModel>> FetchAll(QovApp& app) {
  const UploadId last = app.LastUpload();
  if (!co_await HandInEndedPass(app)) co_return ServiceResult<UserProfileAllViewModel>(ServiceError::DefaultError);
  co_return co_await app.httpClient.GetDataAsync<UserProfileAllViewModel>(
      GetProfileV2Route, {.id = last.session.IsEmpty() ? "" : last.ToText()});
}

/// False when the backend went back to a copy, and what it lacks doesn't arrive there.
Task<bool> TakeProfile(QovApp& app, UserProfileAllViewModel& answer) {
  const std::shared_ptr<VnUserProfile> inCopy = std::exchange(answer.inCopy, nullptr);
  const std::vector<BroughtProfile> brought = std::exchange(answer.brought, {});
  if (inCopy) NamedGains::TakeOverOldCounts(*inCopy);
  Preferences::SetText(lastAnswerKey, ToJson(answer));
  co_return co_await app.SetProfile(answer.profile, false, answer.taken, inCopy, brought);
}

}  // namespace

void ProfileService::DistrustLocalCopy() {
  Preferences::SetText(overtakenKey, _app.id);
  Preferences::FlushInBackground();
}

Task<std::shared_ptr<VnUserProfile>> ProfileService::GetProfileV2(int64_t playerId) {
  LoadingFX::ToggleIfThere(true);
  const bool isOvertaken = Preferences::GetText(overtakenKey) == std::to_string(playerId);
  auto result = co_await FetchAll(_app);
  if (result.data) result.data->playerId = playerId;
  if (result.Succeeded() && result.data && result.data->profile && co_await TakeProfile(_app, *result.data)) {
    const UserProfileAllViewModel& answer = *result.data;
    if (isOvertaken) Preferences::Delete(overtakenKey);
    HandOut(answer);
    if (answer.battlePass && answer.battlePassParticipant &&
        !Equal(answer.battlePassParticipant, _app.extendPlayerProfile.battlePassParticipant))
      _app.MarkProfileChange(ProfileSyncTag::BattlePass, true);  // this device knew more
    _app.noticeBoardService.TakeNotices(answer.noticeBoard);
    co_return _app.profile;
  }
  if (_app.id != std::to_string(playerId) || isOvertaken || !_app.SetLocalProfile(TimeSpan::FromMinutes(longestAway)))
    co_return nullptr;
  if (std::optional<UserProfileAllViewModel> last = LastAnswer(playerId)) {
    const std::optional<BattlePassSeasonDto>& known = _app.extendPlayerProfile.battlePassSeason;
    if (known && (!last->battlePass || last->battlePass->id < known->id)) last->battlePass = known;  // heard of since
    HandOut(*last);
  }
  co_return _app.profile;
}

Task<std::shared_ptr<VnUserProfile>> ProfileService::GetProfile() {
  auto result = co_await _httpClient.GetDataAsync<VnUserProfile>(GetProfileRoute);
  if (!result.Succeeded() || !result.data) co_return nullptr;
  co_await _app.SetProfile(std::make_shared<VnUserProfile>(std::move(*result.data)));
  co_return _app.profile;
}

}  // namespace Qov
