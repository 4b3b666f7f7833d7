/*
 * Fills remoteConfigData in layers: built-in values, then the embedded match data, then what the
 * remote service sends. Init starts a timer and a fetch side by side, and whichever ends first
 * sets loaded. Readers go through Values, which also works before there is an instance.
 */
#include "game/backend/remote_config_sdk.h"

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/services/remote_values.h"

namespace Qov {

constexpr float longestLoad = 5;  // seconds

const RemoteConfigData& RemoteConfigSDK::Values() {
  static const RemoteConfigData builtIn;
  return Exists() ? Instance()->remoteConfigData : builtIn;
}

void RemoteConfigSDK::OnWake() {
  Singleton::OnWake();
  // Has to happen before Init, which hands the current fields to the service as defaults.
  if (embedMatchData) remoteConfigData.defaultMatchData = embedMatchData->text;
}

void RemoteConfigSDK::Init() {
  // Set before the fetch, so that loaded comes true after five seconds even without an answer. The
  // fetch goes on, and a late answer is still merged.
  After("EndLoad", longestLoad);
  FetchDataAsync();
}

Task<> RemoteConfigSDK::FetchDataAsync() {
  RemoteValues& service = RemoteValues::Get();
  Map<std::string, std::string> defaults;
  for (const Field& field : TypeOf<RemoteConfigData>().fields)
    defaults[field.name] = ToValue(*field.type, field.In(&remoteConfigData)).Text();
  co_await service.SetDefaults(std::move(defaults));
  co_await service.Fetch();
  if (service.Info().status == RemoteValues::Status::Success) {
    co_await service.Activate();
    if (IsAlive()) MergeLocalKeys();
  }
  EndLoad();
}

static Value Remote(const Field& field) {
  const RemoteValues& service = RemoteValues::Get();
  switch (field.type->kind) {
    case Kind::Bool:
      return service.Truth(field.name);
    case Kind::Integer:
      return int(service.Integer(field.name));
    case Kind::Float:
      return service.Number(field.name);
    default:
      return service.Text(field.name);
  }
}

void RemoteConfigSDK::MergeLocalKeys() {
  // The try is inside the loop: a value that doesn't fit costs only its own field.
  for (const Field& field : TypeOf<RemoteConfigData>().fields) try {
      FromValue(*field.type, field.In(&remoteConfigData), Remote(field));
    } catch (const std::exception& error) {
      Log("Invalid key: " + field.name + "--" + error.what());
    }
}

}  // namespace Qov
