/*
 * Reports first steps and tutorial progress to the backend, and puts changed buildings into the
 * profile for the next sync. Requests are started without waiting, so their failures don't come
 * back to the caller.
 */
#include "game/backend/profile_service.h"

#include "engine/files/device.h"
#include "game/backend/qov_app.h"
#include "game/backend/qov_http_path_const.h"

namespace Qov {

namespace {

/// A first step of somebody who may have no account yet.
struct AddGameAnonymousLogCommand : UpperCaseRecord {
  std::string deviceId, event;
  DateTime clientCreatedAt;
  FIELDS(AddGameAnonymousLogCommand, deviceId, event, clientCreatedAt)
};

}  // namespace

void ProfileService::LogEvent(const std::string& event) {
  // Needs no sign-in, so the device id tells who it was. The empty braces at the front of the
  // command stand for its base, `UpperCaseRecord`.
  _httpClient.GenericRequest<EmptyServiceResponse>(
      QovHttpPathConst::PostAnonymousLogs, MethodType::Post,
      AddGameAnonymousLogCommand{{}, Device::Id(), event, DateTime::UtcNow()},
      {.requireAuth = false, .requireLog = false});
}

void ProfileService::SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings) {
  _app.profile->buildings = std::move(buildings);
  _app.MarkProfileChange(ProfileSyncTag::Map, true);
}

void ProfileService::UpdateFtueStep(const UpdateFtueStatusCommand& command) {
  if (!_app.isLoggedIn) return;
  // Kept on the device before the request starts, so the step survives a failed one.
  _app.extendPlayerProfile.ftueStep = command.ftueStep;
  _app.extendPlayerProfile.isCompletedFtue = command.isCompletedFtue;
  _app.SaveExtendLocalProfile();
  _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostUpdateFtueStep, MethodType::Post, command);
}

}  // namespace Qov
