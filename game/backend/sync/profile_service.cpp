/*
 * Sends the player's profile to the backend, part by part or whole, and keeps track of what has
 * arrived. A sync waits for its turn, builds a command from the profile and the part's baseline,
 * notes the state there under an upload id, and saves before the request goes out. The answer then
 * confirms or refuses that upload, and a part whose arrival is uncertain is marked to be sent
 * again. The player and the session may change during a wait, so they are compared before an
 * answer is applied. Logs, the team and the account have requests of their own, outside the
 * baselines.
 */
#include "game/backend/sync/profile_service.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/reflection/static.h"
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
  // `LogEvent` fills these by position. Both are strings, so swapping them would compile and send
  // each under the other's name.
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

// The profile with, optionally, the state the backend had before. `Had` and `HadIn` are written
// only together, so clearing `had` leaves the document of a plain profile.
struct WholeProfile : VnUserProfile {
  std::shared_ptr<const VnUserProfile> had;
  Guid hadIn;
  Value Document() const {
    Value document = VnUserProfile::Document();
    if (had) document.Set("Had", had->Document()), document.Set("HadIn", TextForm<Guid>::ToText(hadIn));
    return document;
  }
  FIELDS(WholeProfile, had, hadIn)
};

}  // namespace

// ---- parts of the profile

/// The one way of a profile to the backend: into the baselines, into the file, and only then onto the network.
template <class TResult, class Body>
Task<ServiceResult<TResult>> ProfileService::Upload(const char* route, Body body, std::vector<ProfileSyncTag> parts,
                                                    UploadId upload) {
  // Taken before the first wait, because `_app` may belong to another player or session when the
  // answer comes.
  const std::string player = _app.id;
  const Guid session = _app.sessionId;
  const RequestOptions options{.id = upload.ToText(), .cancellation = _app.UploadRetries()};
  // The upload has been noted in the baselines by now. Once that is in the file, a game that ends
  // during the request still knows at the next sign-in what may have arrived.
  co_await _app.SaveBeforeUpload();
  if (!_app.IsPlaying(player)) co_return ServiceResult<TResult>(ServiceError::Canceled);
  auto result = co_await _httpClient.GenericRequest<TResult>(route, MethodType::Post, body, options);
  // Another sign-in has found out by itself whether it had arrived.
  if (!_app.IsPlaying(player) || _app.baselines.LastUpload().session != upload.session)
    co_return ServiceResult<TResult>(ServiceError::Canceled);
  // Success confirms the upload and `refused` takes it back. After other errors, such as a lost
  // connection, the state stays unanswered, since the backend may have it all the same.
  const int error = result.error ? result.error->code : 0;
  if (result.Succeeded()) _app.baselines.Confirm(body.etag);
  for (ProfileSyncTag part : parts)
    if (result.Succeeded())
      _app.baselines[part].Confirm(upload.number);
    else if (error == refused)
      _app.baselines[part].Refuse(upload.number);
  _app.SaveLocalProfile();
  // Compares the session as well: the same player may have signed in again during the request, and
  // the older upload's answer must not disturb that sign-in.
  if (error == overtaken && _app.sessionId == session && AuthenticationManager::Exists())
    AuthenticationManager::Instance()->OnAnotherDevice();
  co_return result;
}

// One upload of a part. The turn is held until the end, so syncs sharing it go one after the
// other. Exceptions while building or sending are logged, not passed on; the part is then marked
// again.
template <class Command>
Task<> ProfileService::Sync(const char* route, SyncTurn& turn, ProfileSyncTag tag) {
  const std::string player = _app.id;
  const auto hold = co_await turn.Take();
  if (!hold || !_app.IsPlaying(player)) co_return;
  const Baseline baseline = _app.baselines[tag];
  // True while the baselines still come from an earlier session, as after `SetLocalProfile`. Then
  // only parts with unsent changes are worth a request.
  const bool isStandIn = _app.baselines.LastUpload().session != _app.sessionId;
  if (isStandIn && !baseline.IsUnsent(*_app.profile)) co_return;  // at best it changes nothing
  // A long outage must not fill the file: from some point on, the last state is repeated until it has arrived.
  const bool isRepeated = baseline.unanswered.size() >= mostUnanswered;
  // With eight states unanswered the eighth is sent again, not a ninth. Newer changes wait, which
  // is why a repeated upload marks the part again below even when it succeeds.
  const PartState state = isRepeated ? baseline.unanswered.back() : _app.profile;
  bool isKnown = false;
  try {
    // Built before `Tell`: if this throws, no state is noted that was never sent.
    Command command = CommandFor<Command>(*state, baseline);
    // Set from the profile in use, because a state kept in the baseline holds only the members of
    // its part and no etag.
    command.etag = _app.profile->etag;
    const UploadId upload = _app.baselines.Tell(tag, *state);
    auto sending = Upload<EmptyServiceResponse>(route, std::move(command), {tag}, upload);
    isKnown = (co_await sending).Succeeded();
  } catch (...) {
    LogError(std::string("while syncing to ") + route, std::current_exception());
  }
  if ((!isKnown || isRepeated) && _app.IsPlaying(player)) _app.MarkProfileChange(tag, true);
}

// Notes all parts under one upload id. What the player changes while it is on its way differs from
// the noted state, so it is marked afterwards and follows part by part.
Task<> ProfileService::SyncLocalProfile(const VnUserProfile& profile) {
  const std::string player = _app.id;
  const UploadId upload = _app.baselines.TellAll(profile);
  co_await Upload<EmptyServiceResponse>(PostSyncProfileRoute, profile, ProfileParts(), upload);
  if (_app.IsPlaying(player)) _app.MarkUnsentParts();
}

// Doesn't go through `Upload`, because `SetProfile` builds the baselines for this state only after
// it has succeeded. They are to carry the same upload id.
Task<bool> ProfileService::BringBack(const VnUserProfile& profile, std::shared_ptr<const VnUserProfile> had, Guid hadIn,
                                     UploadId upload) {
  const RequestOptions options{.id = upload.ToText(), .cancellation = _app.UploadRetries()};
  WholeProfile whole{profile, std::move(had), hadIn};
  for (;; whole.had = nullptr) {  // both may be more than the backend takes at once
    auto sending =
        _httpClient.GenericRequest<EmptyServiceResponse>(PostSyncProfileRoute, MethodType::Post, whole, options);
    const auto result = co_await sending;
    // Only a refusal with `had` on board leads to a second try, without it. Other errors and the
    // second answer end the loop, so there are at most two requests.
    if (!whole.had || !result.error || result.error->code != refused) co_return result.Succeeded();
  }
}

static Static<int> setUps;  // of bases; only the last one is the player's

Task<std::shared_ptr<VnUserProfile>> ProfileService::SetupProfile(std::string nickName, int mapType,
                                                                  std::vector<MapModuleViewModel> modules,
                                                                  std::vector<SerializedVector2> bridgePositions,
                                                                  std::vector<BuildingPlacementViewModel> buildings) {
  const std::string player = _app.id;
  // A copy: the base in use stays as it is until the backend has answered. The lists are copied
  // into it before the command below moves them away.
  VnUserProfile setUp = *_app.profile;
  setUp.mapType = mapType, setUp.moduleDatas = modules, setUp.bridgePositions = bridgePositions;
  setUp.buildings = buildings;
  const SetupProfileCommand command(std::move(nickName), mapType, std::move(modules), std::move(bridgePositions),
                                    std::move(buildings));
  const int number = ++*setUps;
  const UploadId upload = _app.baselines.Tell(ProfileSyncTag::Map, setUp);
  const auto result = co_await Upload<VnUserProfile>(PostSetupProfileRoute, command, {ProfileSyncTag::Map}, upload);
  // If a second setup starts while the first is on its way, the count is 2 when the answer to
  // number 1 arrives, and that answer is not applied.
  if (!result.Succeeded() || !result.data || number != *setUps) co_return nullptr;
  _app.SetMapProfile(*result.data);
  co_return _app.profile;
}

// The functions from here on are no coroutines but hand on the task of `Sync`. The turns are
// members of this service, so it has to outlive the tasks.
Task<> ProfileService::SyncBaseProfile() {
  return Sync<SyncBaseProfileCommand>(PostSyncBaseProfileRoute, mutProfile, ProfileSyncTag::Profile);
}
Task<> ProfileService::SyncAssets() {
  return Sync<SyncPlayerAssetCommand>(PostSyncAssetsRoute, mutAsset, ProfileSyncTag::Assets);
}
// Shares the baseline of the assets with `SyncAssets` but has its own turn, so the two don't wait
// for each other. The same holds for the other pairs of whole and diff syncs.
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
  // The result is not looked at, so a log that fails to arrive is not sent again from here.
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

// Tells no baseline, so a team changed in the profile counts as unsent until the `Heroes` part, to
// which it belongs, is synced. A failure is not reported to the caller.
Task<> ProfileService::SaveTeam(UpdatePlayerTeamCommand updateCommand) {
  co_await _httpClient.GenericRequest<EmptyServiceResponse>(PostUpdateTeamRoute, MethodType::Post, updateCommand);
}

// Replaces the whole list and sends nothing itself; the mark leaves the upload to a later sync of
// the map.
void ProfileService::SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings) {
  _app.profile->buildings = std::move(buildings);
  _app.MarkProfileChange(ProfileSyncTag::Map, true);
}

Task<std::optional<EmptyServiceResponse>> ProfileService::UpdateFtueStep(UpdateFtueStatusCommand command) {
  if (!_app.isLoggedIn) co_return std::nullopt;
  // Kept on the device before the request, and not undone if that fails. Without a login nothing
  // is changed or sent.
  _app.extendPlayerProfile.ftueStep = command.ftueStep;
  _app.extendPlayerProfile.isCompletedFtue = command.isCompletedFtue;
  _app.SaveExtendLocalProfile();
  auto result =
      co_await _httpClient.GenericRequest<EmptyServiceResponse>(PostUpdateFtueStep, MethodType::Post, command);
  co_return std::move(result).Answer();
}

// Refers into the profile in use, which a sign-in replaces, so the reference must not be kept
// beyond that.
const std::vector<int>& ProfileService::GetClaimedAdventureProgressionLevels() const {
  return _app.profile->claimedAdventureProgressionLevels;
}

// Changes only the list in memory. Ids already there are skipped, also repeated ones: 1 and 2 with
// 2, 3 and 3 added become 1, 2 and 3.
Task<bool> ProfileService::ClaimClaimedAdventureProgressionLevels(std::vector<int> ids, bool) {
  std::vector<int>& claimed = _app.profile->claimedAdventureProgressionLevels;
  for (int id : ids)
    if (std::ranges::find(claimed, id) == claimed.end()) claimed.push_back(id);
  co_return true;
}

// Tells whether the request succeeded; the profile and the files on this device are left as they
// are.
Task<bool> ProfileService::DeleteAccount() {
  co_return (co_await _httpClient.GenericRequest<bool>(DeleteMyAccount, MethodType::Post)).Succeeded();
}

}  // namespace Qov
