/*
 * Wraps the admin routes of the backend in coroutines that send one request, or a fixed chain of
 * them, and boil the answer down to a plain value. Bots share one builder for their request body,
 * and the three table syncs share one import-then-export chain. The full sync differs: it starts a
 * job on the backend and asks about it until it ends or time runs out. Parameters are taken by
 * value because a coroutine outlives the call that started it, and references to a caller's
 * temporaries would dangle after the first wait.
 */
#include "game/devtools/content_client/admin_service.h"

#include "engine/base/log.h"
#include "engine/routines/routine.h"
#include "game/backend/backend_settings.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/data/profile/sync_list.h"
#include "game/roguelike/cards/card_db.h"

namespace Qov {

// The wait comes before each question, so five minutes allow at most 100 of them: 300 s / 3 s.
constexpr int millisecondsBetweenQuestions = 3000;
constexpr double longestSync = 5;  // minutes

// Builds the body that CreateMap and UpdateMap both send. An empty nickname leaves the field as
// the command's own default instead of overwriting it with an empty text.
static SetupBotProfileCommand BotWith(std::string nickName, int mmr, int mapType, int castleLevel,
                                      AdminService::Modules moduleDatas, AdminService::Bridges bridgePositions,
                                      AdminService::Buildings buildings, int themeId) {
  SetupBotProfileCommand bot;
  if (!nickName.empty()) bot.nickName = std::move(nickName);
  bot.mmr = mmr;
  bot.mapType = mapType;
  bot.castleLevel = castleLevel;
  bot.themeId = themeId;
  bot.moduleDatas = std::move(moduleDatas);
  bot.bridgePositions = std::move(bridgePositions);
  bot.buildings = std::move(buildings);
  return bot;
}

Task<bool> AdminService::CreateMap(std::string nickName, int mmr, int mapType, int castleLevel, Modules moduleDatas,
                                   Bridges bridgePositions, Buildings buildings, int themeId) {
  // The command is a local of the coroutine, so it stays alive while the request is under way.
  const SetupBotProfileCommand bot = BotWith(std::move(nickName), mmr, mapType, castleLevel, std::move(moduleDatas),
                                             std::move(bridgePositions), std::move(buildings), themeId);
  const auto answer = co_await httpClient.GenericRequest<EmptyServiceResponse>(
      QovAdminHttpPathConst::PostCreateMapRoute, MethodType::Post, bot);
  co_return answer.Succeeded();
}

Task<bool> AdminService::UpdateMap(int64_t id, std::string nickName, int mmr, int mapType, int castleLevel,
                                   Modules moduleDatas, Bridges bridgePositions, Buildings buildings, int themeId) {
  SetupBotProfileCommand bot = BotWith(std::move(nickName), mmr, mapType, castleLevel, std::move(moduleDatas),
                                       std::move(bridgePositions), std::move(buildings), themeId);
  // The one difference in the body from CreateMap. The id travels in the route, not in the
  // command.
  bot.updateByNickName = true;
  const auto answer = co_await httpClient.GenericRequest<EmptyServiceResponse>(
      QovAdminHttpPathConst::PostUpdateMapRoute(id), MethodType::Post, bot);
  co_return answer.Succeeded();
}

Task<std::vector<SetupBotProfileCommand>> AdminService::DumpMap() {
  auto answer =
      co_await httpClient.GetDataAsync<std::vector<SetupBotProfileCommand>>(QovAdminHttpPathConst::DumpCreateMapRoute);
  // A failed request and a backend without bots look the same to the caller: an empty list.
  co_return std::move(answer).Answer().value_or(std::vector<SetupBotProfileCommand>());
}

Task<GetShopDataResponse> AdminService::DumpShop() {
  auto answer = co_await httpClient.GenericRequest<GetShopDataResponse>(QovAdminHttpPathConst::DumpShopRoute,
                                                                        MethodType::Post, DumpShopConfigModel());
  // On failure the caller gets a default response, not an error.
  co_return std::move(answer).Answer().value_or(GetShopDataResponse());
}

// Gives a reference into the job's own results, valid only as long as the job is. A missing entry
// throws, since a job that reports success without it has nothing to hand on.
static const std::string& ResultOf(const AdminBackgroundJob& job, const std::string& name) {
  const std::string* value = job.jobResult.Find(name);
  return value ? *value : throw std::runtime_error("the job ended well, but without its " + name);
}

// Starts the export, then polls. None stands for a start that gave no id, a failed or vanished
// job, and a timeout alike; only the timeout is logged here.
Task<std::optional<ExportGameVersionSetS3Result>> AdminService::SyncAllData(
    ImportExportAllGameConfigsViewModel importAllMetadata) {
  const std::string begun = co_await httpClient.GenericRequestWithoutWrapper<std::string>(
      QovAdminHttpPathConst::ExportAllMetadataBackground, MethodType::Post, importAllMetadata);
  Guid id;
  // The backend answers with the job's id as text. Without a readable one there is no job to ask
  // about.
  if (!TextForm<Guid>::FromText(id, begun)) co_return std::nullopt;
  const DateTime deadline = DateTime::UtcNow() + TimeSpan::FromMinutes(longestSync);
  // The deadline is tested only between questions, so a round begun just before it still waits its
  // three seconds and asks once more. A job that ends in that round still counts.
  while (DateTime::UtcNow() < deadline) {
    co_await Delay(millisecondsBetweenQuestions);
    const auto job = co_await httpClient.GenericRequestWithoutWrapper<std::optional<AdminBackgroundJob>>(
        QovAdminHttpPathConst::GetBackgroundJobData(id), MethodType::Get);
    // One answer without a job ends the waiting, just like a failure. Any status other than Failed
    // and Success goes round again.
    if (!job || job->jobStatus == AdminJobStatus::Failed) co_return std::nullopt;
    if (job->jobStatus == AdminJobStatus::Success)
      co_return ExportGameVersionSetS3Result{{}, ResultOf(*job, "RealtimeUrl"), ResultOf(*job, "VersionUrl")};
  }
  // The text names the minutes itself, so it has to change along with `longestSync`.
  Log("Error: sync timeout 5m");
  co_return std::nullopt;
}

// The order matters: the export publishes what the import has just brought in from the sheet. The
// second request is sent only after the first has answered.
Task<std::string> AdminService::ImportThenExport(std::string importRoute, std::string exportRoute, std::string gSheetId,
                                                 std::string version) {
  const ImportFromGSheet document{{}, std::move(gSheetId)};
  const auto imported = co_await httpClient.GenericRequestWithoutWrapper<std::optional<EmptyServiceResponse>>(
      std::move(importRoute), MethodType::Post, document);
  // Without an import nothing is exported, so old data isn't published under the new version. The
  // empty text tells the caller.
  if (!imported) co_return "";
  const ExportDataViewModel target{{}, std::move(version)};
  co_return co_await httpClient.GenericRequestWithoutWrapper<std::string>(std::move(exportRoute), MethodType::Post,
                                                                          target);
}

Task<std::string> AdminService::SyncAllCharacter(std::string gSheetId, std::string version) {
  // No coroutine itself: it passes on the task of ImportThenExport, which owns the moved texts.
  // The two below do the same with their own routes.
  return ImportThenExport(QovAdminHttpPathConst::ImportCharacter, QovAdminHttpPathConst::ExportCharacter,
                          std::move(gSheetId), std::move(version));
}
Task<std::string> AdminService::SyncAllBuildings(std::string gSheetId, std::string version) {
  return ImportThenExport(QovAdminHttpPathConst::ImportBuildings, QovAdminHttpPathConst::ExportBuildings,
                          std::move(gSheetId), std::move(version));
}
Task<std::string> AdminService::SyncAllCards(std::string gSheetId, std::string version) {
  return ImportThenExport(QovAdminHttpPathConst::ImportCards, QovAdminHttpPathConst::ExportCards, std::move(gSheetId),
                          std::move(version));
}

Task<> AdminService::SyncAllCardsToGoogleSheet(std::vector<CardExportRecord> cards) {
  // The range starts at row 2, which leaves the first row alone, and spans six columns and 9,999
  // rows. More cards or more fields per card need a wider range.
  SyncToSheetBaseDto<Value> rows{{}, BackendSettings::Get().cardSheetId, "GameCards!A2:F10000"};
  // Each card becomes one row through its reflected fields, so the record decides what a row
  // holds.
  for (const CardExportRecord& card : cards) rows.values.push_back(ToValue(TypeOf<CardExportRecord>(), &card));
  const auto answer = co_await httpClient.GenericRequest<EmptyServiceResponse>(
      QovAdminHttpPathConst::SyncAllCardToGoogleSheet, MethodType::Post, rows);
  // The outcome is only logged; the caller can't tell success from failure.
  Log(answer.Succeeded() ? "The card sheet is up to date" : "The card sheet could not be written");
}

Task<std::string> AdminService::ExportToS3(std::string path, std::string json) {
  const ExportToS3Request file{{}, std::move(path), std::move(json)};
  const auto answer = co_await httpClient.GenericRequest<ExportToS3Response>(QovAdminHttpPathConst::ExportToS3Route,
                                                                             MethodType::Post, file);
  // The data is read only after success, and `value()` throws if a success came without any.
  co_return answer.Succeeded() ? answer.data.value().url : "";
}

}  // namespace Qov
