#include "game/backend/profile_service.h"

#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/format/date_time.h"
#include "engine/net/web_request.h"
#include "game/backend/qov_app.h"
#include "game/backend/qov_http_path_const.h"

namespace Qov {

static Task<> Post(std::string route, std::string body) {
  if (QovHttpPathConst::RootUrl->empty()) co_return;
  WebRequest request("https://" + *QovHttpPathConst::RootUrl + "/" + route, "POST", std::move(body));
  request.SetHeader("Content-Type", "application/json");
  co_await request.Send();
}

void ProfileService::LogEvent(const std::string& event) {
  Value body(
      Value::Table{{"DeviceId", Device::Id()}, {"Event", event}, {"ClientCreatedAt", DateTime::UtcNow().ToIso()}});
  Post(QovHttpPathConst::PostAnonymousLogs, WriteJson(body));
}

void ProfileService::SaveBuildingsLocal(std::vector<BuildingPlacementViewModel> buildings) {
  QovApp& app = QovApp::Instance();
  app.profile->buildings = std::move(buildings);
  app.MarkProfileChange(ProfileSyncTag::Map, true);
}

void ProfileService::UpdateFtueStep(const UpdateFtueStatusCommand& command) {
  QovApp& app = QovApp::Instance();
  if (!app.isLoggedIn) return;
  app.extendPlayerProfile.ftueStep = command.ftueStep;
  app.extendPlayerProfile.isCompletedFtue = command.isCompletedFtue;
  app.SaveExtendLocalProfile();
  Post(QovHttpPathConst::PostUpdateFtueStep, ToJson(command));
}

}  // namespace Qov
