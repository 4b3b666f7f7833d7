/*
 * Fills remoteConfigData from the remote service or, when that fails or is slow, from a JSON
 * document at one of two addresses. Init hands over the service, sets the current fields as its
 * defaults and fetches; InitWithoutService goes straight to the document. Both sources merge field
 * by field and then drop values that are out of bounds. The flag loaded tells that waiting is
 * over, not that remote values have arrived, and OnFrame sets it when the answer takes too long.
 */
#include "game/backend/remote_values/remote_config_sdk.h"

#include "engine/assets/text_asset.h"
#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/format/number.h"
#include "engine/services/remote_values.h"
#include "engine/time/clock.h"
#include "game/backend/remote_values/remote_config_utils.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/track.h"
#include "game/core/files/network_utils.h"
#include "game/core/time/time_tracking.h"
#include "game/data/tables/character_pack.h"

namespace Qov {

constexpr float longestLoad = 5;  // seconds
constexpr const char* dateAndTime = "yyyy-MM-dd HH:mm:ss";

const RemoteConfigData& RemoteConfigSDK::Values() {
  static const RemoteConfigData builtIn;
  return Exists() ? Instance()->remoteConfigData : builtIn;
}

// Must run before Init, so that these values are among the defaults given to the service.
void RemoteConfigSDK::OnWake() {
  Singleton::OnWake();
  remoteConfigData.isEnableDebug = IsDeveloperRun();
  if (embedMatchData) remoteConfigData.defaultMatchData = embedMatchData->text;
  if (embedCharacterPacks) remoteConfigData.dataShowCharacterPack = ToJson(*embedCharacterPacks);
}

// ---- from the service

void RemoteConfigSDK::Init(RemoteValues& remoteConfig) {
  // Only the address is kept, so the service has to outlive its use here.
  _remoteConfig = &remoteConfig;
  StartRoutine(IEInit());
  started = true;
}

Routine RemoteConfigSDK::IEInit() {
  if (inited) co_return;
  const CoreAnalytic::Parameters parameters{
      {EventParam::loading_time, TimeTracking::SecondsSinceOpen()}};  // the same for both
  auto track = [&](const char* event) { TrackForBackendToo(event, parameters); };
  track(EventName::splash_scene_remote_sdk_init);
  Task<> defaults = SetDefaultRemoteValues();
  // Lets at least one frame pass, then goes on frame by frame until the defaults are set. Fetching
  // earlier could activate values before their defaults are in place.
  do co_await EndOfFrame();
  while (!defaults.IsDone());
  // Cleared before the fetch starts, since the fetch may set it again.
  loaded = false;
  inited = true;
  FetchDataAsync();
  track(EventName::splash_scene_remote_sdk_init_done);
}

Task<> RemoteConfigSDK::SetDefaultRemoteValues() {
  Map<std::string, std::string> defaults;
  for (const Field& field : TypeOf<RemoteConfigData>().fields) {
    const Value value = ToValue(*field.type, field.In(&remoteConfigData));
    // Lists go out as JSON because Remote parses them as JSON on the way back: {1, 2, 3} travels
    // as [1,2,3].
    defaults[field.name] = value.IsList() ? WriteJson(value) : value.Text();
  }
  co_await _remoteConfig->SetDefaults(std::move(defaults));
}

// Fetches again with the service already given. Clearing loaded and the timer first gives the new
// fetch its full five seconds in OnFrame.
void RemoteConfigSDK::InitRemoteConfig() {
  loaded = false;
  timer = 0;
  FetchDataAsync();
}

Task<> RemoteConfigSDK::FetchDataAsync() {
  Log("Fetching remote config data...");
  // Without a service there is nothing to wait for, so loading ends at once with the values at
  // hand.
  if (!_remoteConfig) co_return EndLoad();
  _remoteConfig->settings.fewestBetweenFetches = 0;
  Task<> fetch = _remoteConfig->Fetch();
  // Waits for the task to be done rather than on its result, so a failed fetch also gets to
  // FetchComplete, which decides by the status of the service.
  co_await Until([&] { return fetch.IsDone(); });
  // The object may have been destroyed during the wait, so its members are touched only after this
  // check. The other waits below follow the same rule.
  if (!IsAlive()) co_return;
  Log(fetch.HasFailed() ? "Fetch encountered an error." : "Fetch remote config completed successfully!");
  co_await FetchComplete();
}

Task<> RemoteConfigSDK::FetchComplete() {
  using Status = RemoteValues::Status;
  const RemoteValues::LastFetch info = _remoteConfig->Info();
  if (info.status == Status::Success) {
    Log("Remote data loaded and ready (last fetch time " + info.time.ToText(dateAndTime) + ").");
    co_await _remoteConfig->Activate();
    if (!IsAlive()) co_return;
    MergeLocalKeys();
    co_return EndLoad();
  }
  ReportFailure();
  // Not awaited: loading ends right away, and values from the document may still come in
  // afterwards.
  LoadRemoteConfigFromUrlsAsync();
  EndLoad();
}

void RemoteConfigSDK::ReportFailure() const {
  const RemoteValues::LastFetch& info = _remoteConfig->Info();
  if (info.status == RemoteValues::Status::Pending)
    Log("Latest Fetch call still pending.");
  else if (info.reason == RemoteValues::Reason::Invalid)
    Log("Fetch invalid");
  else if (info.reason == RemoteValues::Reason::Throttled)
    Log("Fetch throttled until " + info.throttledUntil.ToText(dateAndTime));
  else
    Log("Fetch failed for unknown reason");
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogEvent(true, "Call end loaded");
}

/// Copies a value that came from afar. One that doesn't fit leaves the field as it is.
static void Merge(RemoteConfigData& data, const Field& field, auto read) {
  // The value is read inside the try, so a failure to fetch or parse it is caught as well as one
  // to convert it, and the other fields go on.
  try {
    RemoteConfigUtils::ReadWhole(*field.type, field.In(&data), read());
  } catch (const std::exception& error) {
    Log("Invalid key: " + field.name + "--" + error.what());
  }
}

static Value Remote(const RemoteValues& service, const Field& field) {
  switch (field.type->kind) {
    case Kind::Bool:
      return service.Truth(field.name);
    case Kind::Integer:
      return int(service.Integer(field.name));
    case Kind::Float:
      return service.Number(field.name);
    case Kind::Text:
      return service.Text(field.name);
    default:
      // Kinds without a getter of their own, such as lists, arrive as JSON text.
      return ParseJson(service.Text(field.name));
  }
}

void RemoteConfigSDK::MergeLocalKeys() {
  for (const Field& field : TypeOf<RemoteConfigData>().fields)
    Merge(remoteConfigData, field, [&] {
      Value value = Remote(*_remoteConfig, field);
      if (!value.IsList()) Log("Value: " + value.Text() + ", key: " + field.name);
      return value;
    });
  // Only after the whole merge, so that each value with bounds is checked as it finally stands.
  remoteConfigData.ForgetNonsense();
}

void RemoteConfigSDK::OnFrame() {
  if (!started || loaded) return;
  timer += Time::Frame();
  // Whoever waits is released after five seconds and the document is tried instead. The fetch
  // isn't cancelled; if it succeeds later, its values are merged over those present.
  if (timer <= longestLoad) return;
  timer = 0;
  EndLoad();
  LoadRemoteConfigFromUrlsAsync();
}

// ---- from a document

void RemoteConfigSDK::InitWithoutService() {
  LoadRemoteConfigFromUrlsAsync();
  started = true;
}

Map<std::string, Value> RemoteConfigSDK::GetParamFromRequest(const WebRequest& request) {
  return {{"error", request.Error()}, {"url", request.address}};
}

Task<> RemoteConfigSDK::LoadRemoteConfigFromUrlsAsync() {
  // A slow fetch that then fails gets here twice, from OnFrame and from FetchComplete. The flag
  // turns the second call away, and it isn't cleared here.
  if (std::exchange(isLoadingFromCloudFront, true)) co_return;
  // The braces copy both addresses, so a merge can't change them midway. The second is asked only
  // if the first is empty, can't be fetched or holds no readable document.
  for (const std::string& address : {remoteConfigData.cloudFrontURL, remoteConfigData.cloudstorageRemoteConfigURL}) {
    if (address.empty()) continue;
    const WebRequest request = co_await NetworkUtils::GetFromUrl(address);
    if (!IsAlive()) co_return;
    if (request.Result() != WebResult::Success)
      Log("Error .. " + request.Error());
    else if (MergeToRemoteConfigSDK(request.Text()))
      break;
  }
  EndLoad();
}

// True means that the document could be read, even if it had none of the keys or some values
// didn't fit. False lets the caller try the next address.
bool RemoteConfigSDK::MergeToRemoteConfigSDK(std::string_view json) try {
  Log("Found ... ==>" + std::string(json) + "<==");
  const Value document = ParseJson(json);
  // Keys missing from the document leave their fields as they are, and so do fields that
  // IsGenericList picks out.
  for (const Field& field : TypeOf<RemoteConfigData>().fields)
    if (const Value* value = document.Find(field.name); value && !RemoteConfigUtils::IsGenericList(*field.type))
      Merge(remoteConfigData, field, [&] { return *value; });
  remoteConfigData.ForgetNonsense();
  return true;
} catch (const DataError& error) {
  LogError(std::string("Remote values: ") + error.what());
  return false;
}

}  // namespace Qov
