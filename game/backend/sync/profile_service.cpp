#include "game/backend/sync/profile_service.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/http/refusals.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/backend/sync/sync_commands.h"
#include "game/core/helpers/debug_log_helper.h"
#include "game/startup/authentication_manager.h"

namespace Qov {

using namespace QovHttpPathConst;

namespace {

constexpr size_t mostUnanswered = 8;  // states of one part

struct AddGameAnonymousLogCommand : UpperCaseRecord {
  std::string deviceId, event;
  DateTime clientCreatedAt;
  FIELDS(AddGameAnonymousLogCommand, deviceId, event, clientCreatedAt)
};

template <class T>
struct LogActionWrapper : UpperCaseRecord {
  std::vector<T> actions;
  FIELDS(LogActionWrapper, actions)
};
template struct LogActionWrapper<PlayerActionLogVm>;
template struct LogActionWrapper<ResourceChangeLogVm>;

}  // namespace

// ---- parts of the profile

/// The one way of a profile to the backend: into the baselines, into the file, and only then onto the network. True
/// when the backend is known to hold these parts as `state` has them, which is read inside the call.
template <class Body>
Task<bool> ProfileService::SendParts(const char* route, Body body, std::vector<ProfileSyncTag> tags,
                                     const VnUserProfile& state) {
  struct Told {
    ProfileSyncTag tag;
    PartState before, state;
    bool mayHaveArrived;  // in an earlier attempt
  };
  std::vector<Told> parts;
  for (ProfileSyncTag tag : tags) {
    Baseline& baseline = _app.baselines[tag];
    const PartState told = PartOf(state, tag);
    parts.push_back({tag, baseline.lastState, told, baseline.IsUnanswered(*told)});
    baseline.Tell(told);
  }
  const std::string player = _app.id;
  const Guid session = _app.sessionId;
  const Cancellation retries = _app.UploadRetries();
  co_await _app.SaveBeforeUpload();
  if (!_app.IsPlaying(player)) co_return false;
  const RequestOptions options{.cancellation = retries};
  const auto result = co_await _httpClient.GenericRequest<EmptyServiceResponse>(route, MethodType::Post, body, options);
  if (!_app.IsPlaying(player)) co_return false;
  const int error = result.error ? result.error->code : 0;
  bool areKnown = true;
  for (const Told& part : parts) {
    Baseline& baseline = _app.baselines[part.tag];
    // A push or a sign-in that came in between may have been before it or after it.
    const bool isKnown = result.Succeeded() && baseline.lastState == part.before;
    isKnown ? baseline.Confirm(part.state) : baseline.Tell(part.state);
    if (error == refused || (error == overtaken && !part.mayHaveArrived))
      std::erase_if(baseline.unanswered, [&](const PartState& state) { return Equal(*state, *part.state); });
    areKnown &= isKnown;
  }
  _app.SaveLocalProfile();
  if (error == overtaken && _app.sessionId == session && AuthenticationManager::Exists())
    AuthenticationManager::Instance()->OnAnotherDevice();
  co_return areKnown;
}

template <class Command>
Task<> ProfileService::Sync(const char* route, SyncTurn& turn, ProfileSyncTag tag) {
  const std::string player = _app.id;
  const auto hold = co_await turn.Take();
  if (!hold || !_app.IsPlaying(player)) co_return;
  const Baseline baseline = _app.baselines[tag];
  if (baseline.isAssumed && !baseline.IsUnsent(*_app.profile)) co_return;  // it could only undo another device's work
  // A long outage must not fill the file: from some point on, the last state is repeated until it has arrived.
  const bool isRepeated = baseline.unanswered.size() >= mostUnanswered;
  const PartState state = isRepeated ? baseline.unanswered.back() : _app.profile;
  bool isKnown = false;
  try {
    Command command = CommandFor<Command>(*state, baseline);
    command.etag = _app.profile->etag;
    Task<bool> sending = SendParts(route, std::move(command), {tag}, *state);
    isKnown = co_await sending;
  } catch (...) {
    LogError(std::string("while syncing to ") + route, std::current_exception());
  }
  if ((!isKnown || isRepeated) && _app.IsPlaying(player)) _app.MarkProfileChange(tag, true);
}

Task<> ProfileService::SyncLocalProfile(const VnUserProfile& profile) {
  const std::string player = _app.id;
  co_await SendParts(PostSyncProfileRoute, profile, ProfileParts(), profile);
  if (_app.IsPlaying(player)) _app.MarkUnsentParts();
}

Task<> ProfileService::SyncBaseProfile() {
  return Sync<SyncBaseProfileCommand>(PostSyncBaseProfileRoute, mutProfile, ProfileSyncTag::Profile);
}
Task<> ProfileService::SyncAssets() {
  return Sync<SyncPlayerAssetCommand>(PostSyncAssetsRoute, mutAsset, ProfileSyncTag::Assets);
}
Task<> ProfileService::SyncDiffAssets() {
  return Sync<SyncDiffPlayerAssetCommand>(PostSyncAssetsV2Route, mutDiffAsset, ProfileSyncTag::Assets);
}
Task<> ProfileService::SyncMap() { return Sync<SyncPlayerMapCommand>(PostSyncMapRoute, mutMap, ProfileSyncTag::Map); }
Task<> ProfileService::SyncHeroes() {
  return Sync<SyncPlayerHeroesCommand>(PostSyncHeroesRoute, mutHeroes, ProfileSyncTag::Heroes);
}
Task<> ProfileService::SyncDiffHeroes() {
  return Sync<SyncPlayerHeroesV2Command>(PostSyncHeroesV2Route, mutDiffHero, ProfileSyncTag::Heroes);
}
Task<> ProfileService::SyncAdventureLog() {
  return Sync<SyncAdventureLogCommand>(PostSyncAdventureRoute, mutAdventureLog, ProfileSyncTag::AdventureLog);
}
Task<> ProfileService::SyncRpgRoute() {
  return Sync<SyncRpgCommand>(PostSyncRpgRoute, mutRpgRoute, ProfileSyncTag::Rpg);
}
Task<> ProfileService::SyncDatas() { return Sync<SyncDataCommand>(PostSyncDataRoute, mutData, ProfileSyncTag::Data); }
Task<> ProfileService::SyncDiffDatas() {
  return Sync<SyncDiffDataCommand>(PostSyncDataRoute, mutDiffData, ProfileSyncTag::Data);
}
Task<> ProfileService::SyncDaily() {
  return Sync<SyncDailyCommand>(PostSyncDailyRoute, mutDaily, ProfileSyncTag::Daily);
}
Task<> ProfileService::SyncDiffDaily() {
  return Sync<SyncDailyV2Command>(PostSyncDailyV2Route, mutDiffDaily, ProfileSyncTag::Daily);
}
Task<> ProfileService::SyncCarnival() {
  return Sync<SyncCarnivalCommand>(PostSyncCarnivalRoute, mutCanival, ProfileSyncTag::Carnival);
}
Task<> ProfileService::SyncDiffCarnival() {
  DebugLogHelper::LogOnlyInEditor("SyncDiffCarnival");
  return Sync<SyncCarnivalV2Command>(PostSyncCarnivalV2Route, mutDiffCarnival, ProfileSyncTag::Carnival);
}
Task<> ProfileService::SyncDiffRelic() {
  return Sync<SyncRelicCommand>(PostSyncRelicRoute, mutDiffRelic, ProfileSyncTag::Relic);
}
Task<> ProfileService::SyncDiffTrainingHeroes() {
  return Sync<SyncTraningCommand>(PostSyncTraningRoute, mutDiffTraining, ProfileSyncTag::Traning);
}

// ---- logs

void ProfileService::UpdateActionLogs(const std::vector<PlayerActionLogVm>& actions) {
  _httpClient.GenericRequest<EmptyServiceResponse>(
      PostActionChangeLogs, MethodType::Post, LogActionWrapper<PlayerActionLogVm>{{}, actions}, {.requireLog = false});
}

void ProfileService::UpdateChangeLogs(const std::vector<ResourceChangeLogVm>& changes) {
  _httpClient.GenericRequest<EmptyServiceResponse>(PostResourceChangeLogs, MethodType::Post,
                                                   LogActionWrapper<ResourceChangeLogVm>{{}, changes},
                                                   {.requireLog = false});
}

void ProfileService::LogEvent(const std::string& event) {
  _httpClient.GenericRequest<EmptyServiceResponse>(
      PostAnonymousLogs, MethodType::Post, AddGameAnonymousLogCommand{{}, Device::Id(), event, DateTime::UtcNow()},
      {.requireAuth = false, .requireLog = false});
}

// ---- the rest

Task<std::optional<VnPublicUserProfile>> ProfileService::GetPublicProfile(int64_t playerId) {
  auto result = co_await _httpClient.GetDataAsync<VnPublicUserProfile>(GetPublicPlayerProfileRoute(playerId));
  co_return std::move(result).Answer();
}

Task<> ProfileService::SaveTeam(UpdatePlayerTeamCommand updateCommand) {
  co_await _httpClient.GenericRequest<EmptyServiceResponse>(PostUpdateTeamRoute, MethodType::Post, updateCommand);
}

void ProfileService::SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings) {
  _app.profile->buildings = std::move(buildings);
  _app.MarkProfileChange(ProfileSyncTag::Map, true);
}

Task<std::optional<EmptyServiceResponse>> ProfileService::UpdateFtueStep(UpdateFtueStatusCommand command) {
  if (!_app.isLoggedIn) co_return std::nullopt;
  _app.extendPlayerProfile.ftueStep = command.ftueStep;
  _app.extendPlayerProfile.isCompletedFtue = command.isCompletedFtue;
  _app.SaveExtendLocalProfile();
  auto result =
      co_await _httpClient.GenericRequest<EmptyServiceResponse>(PostUpdateFtueStep, MethodType::Post, command);
  co_return std::move(result).Answer();
}

const std::vector<int>& ProfileService::GetClaimedAdventureProgressionLevels() const {
  return _app.profile->claimedAdventureProgressionLevels;
}

Task<bool> ProfileService::ClaimClaimedAdventureProgressionLevels(std::vector<int> ids, bool) {
  std::vector<int>& claimed = _app.profile->claimedAdventureProgressionLevels;
  for (int id : ids)
    if (std::ranges::find(claimed, id) == claimed.end()) claimed.push_back(id);
  co_return true;
}

Task<bool> ProfileService::DeleteAccount() {
  co_return (co_await _httpClient.GenericRequest<bool>(DeleteMyAccount, MethodType::Post)).Succeeded();
}

}  // namespace Qov
