/// Configuration tables on their way from the designers' documents to what games can download. Those that games play
/// with stay as they are.
#include "engine/codecs/codecs.h"
#include "game/data/tables/version_metadata.h"
#include "server/content/content.h"
#include "server/content/documents.h"
#include "server/net/handlers.h"
#include "server/players/profile.h"

namespace Server {

namespace {

constexpr int mostRetries = 2;
constexpr double secondsToRetry = 10;  // a table may just be being written
constexpr size_t dateLength = 12;

// The database holds one text for each table name, from whichever document was imported last, and
// Export publishes that one.
void Import(Call& call, const std::string& document, const std::string& table) {
  const std::string json = call.storage.ReadTable(document, table);
  // Parsed before the database is touched, so a broken file leaves the earlier import in place.
  ParseJson(json);  // throws when it isn't whole
  call.data.Do("INSERT OR REPLACE INTO tables(name, content) VALUES(?, ?)", table, json);
}

GameVersionConfig Export(Call& call, const std::string& version, const std::string& table) {
  Storage::ExpectPlain(version);
  const auto json = call.data.Text("SELECT content FROM tables WHERE name = ?", table);
  if (!json) throw Refusal("Nobody has imported " + table);
  GameVersionConfig entry;
  entry.name = table;
  // No calendar date but the start of the text's hash: it changes when the table does, and
  // exporting the same text again gives the same 12 digits.
  entry.date = ToHex(Sha256(*json)).substr(0, dateLength);
  // Encrypted already here, because FindDocument sends published files just as they are stored.
  entry.path = call.storage.Publish("tables/" + version + "/" + table + ".json", ForTheGame(call.content, *json));
  return entry;
}

// Tables other than characters and buildings share the general sheet. The result refers into the
// command, which has to outlive it.
const std::string& DocumentWith(const std::string& table, const ImportExportAllGameConfigsViewModel& command) {
  return table == "characters"  ? command.characterSheetId
         : table == "buildings" ? command.buildingSheetId
                                : command.gSheetId;
}

/// One more table, or the list of all.
void Advance(Call& call, AdminBackgroundJob& job) {
  const auto command = FromJson<ImportExportAllGameConfigsViewModel>(job.jobData["Command"]);
  auto set = FromJson<GameVersionMetadata>(job.jobData["Set"]);
  // The length of the set is the progress: with two tables done, tableNames[2] is next. A table
  // joins the set after both its import and its export went well, so a failure repeats that same
  // table.
  if (set.configs.size() < call.content.tableNames.size()) {
    const std::string& table = call.content.tableNames[set.configs.size()];
    Import(call, DocumentWith(table, command), table);
    set.configs.push_back(Export(call, command.configVersion, table));
    job.jobData["Set"] = ToJson(set);
    return;
  }
  // The list is published last, when the tables it names are already there to download.
  const std::string list = ForTheGame(call.content, ToJson(set));
  const std::string config = std::to_string(command.gameConfigId);
  job.jobResult["VersionUrl"] = call.storage.Publish("versions/" + command.configVersion + ".json", list);
  job.jobResult["RealtimeUrl"] = call.storage.Publish("newest/" + config + ".json", list);
  job.jobStatus = AdminJobStatus::Success;
  job.completedAt = call.now;
}

void Fail(Call& call, AdminBackgroundJob& job, const std::string& why) {
  job.exceptionMessage = why;
  // With 2 retries the third failure is final: the count goes from 0 to 1, then to 2, and then it
  // equals the maximum. Advance doesn't set it back, so the tables of a job share these retries.
  const bool isOver = job.retryCount == job.maxRetryCount;
  job.jobStatus = isOver ? AdminJobStatus::Failed : AdminJobStatus::WaitToRetry;
  if (isOver)
    job.completedAt = call.now;
  else
    ++job.retryCount;
}

// An update in place lets the row keep its number, and with it the job's turn in ContinueJob. What
// counts as over follows from the order of the AdminJobStatus values: Success and those behind it.
void Keep(Call& call, const AdminBackgroundJob& job) {
  call.data.Do(
      "INSERT INTO jobs(id, is_over, content) VALUES(?, ?, ?) "
      "ON CONFLICT(id) DO UPDATE SET is_over = excluded.is_over, content = excluded.content",
      TextForm<Guid>::ToText(job.id), job.jobStatus >= AdminJobStatus::Success, ToJson(job));
}

}  // namespace

ExportToS3Response PublishFile(Call& call, const ExportToS3Request& file) {
  return {{}, call.storage.Publish(file.path, file.content)};
}

void WriteCardSheet(Call& call, const Value& rows) {
  // The part of the range before the exclamation mark names the sheet. Its rows become the table
  // "cards" of that document, which ImportCards reads.
  if (!MemberOf(rows, "Range").Text().starts_with("GameCards!")) throw Refusal("There is no such sheet");
  call.storage.WriteTable(MemberOf(rows, "GSheetId").Text(), "cards", WriteJson(MemberOf(rows, "Values")));
}

void ImportCharacters(Call& call, const ImportFromGSheet& document) { Import(call, document.gSheetId, "characters"); }
void ImportBuildings(Call& call, const ImportFromGSheet& document) { Import(call, document.gSheetId, "buildings"); }
void ImportCards(Call& call, const ImportFromGSheet& document) { Import(call, document.gSheetId, "cards"); }

Json ExportCharacters(Call& call, const ExportDataViewModel& target) {
  return {Export(call, target.version, "characters").path};
}
Json ExportBuildings(Call& call, const ExportDataViewModel& target) {
  return {Export(call, target.version, "buildings").path};
}
Json ExportCards(Call& call, const ExportDataViewModel& target) { return {Export(call, target.version, "cards").path}; }

Json StartJob(Call& call, const ImportExportAllGameConfigsViewModel& command) {
  // Bad or empty names are refused while somebody waits for the answer, before a job is kept that
  // would fail with them later.
  for (const std::string* name :
       {&command.gSheetId, &command.characterSheetId, &command.buildingSheetId, &command.configVersion})
    Storage::ExpectPlain(*name);
  GameVersionMetadata set;
  set.version = command.configVersion;
  set.dataVersion = 2;
  AdminBackgroundJob job;
  job.id = Guid::New();
  job.retryable = true;
  job.maxRetryCount = mostRetries;
  job.jobData = {{"Command", ToJson(command)}, {"Set", ToJson(set)}};
  Keep(call, job);
  return {TextForm<Guid>::ToText(job.id)};
}

Json GetJob(Call& call) {
  auto job = call.data.Text("SELECT content FROM jobs WHERE id = ?", call.part);
  return job ? Json{std::move(*job)} : throw Refusal(ServiceError::NotFound);
}

// Takes one step of the oldest job that isn't over, so a job with 5 tables needs six calls: one
// for each table and one for the list. A job that waits to retry holds back those behind it.
void ContinueJob(Call& call) {
  const auto kept = call.data.Text("SELECT content FROM jobs WHERE is_over = 0 ORDER BY number LIMIT 1");
  if (!kept) return;
  auto job = FromJson<AdminBackgroundJob>(*kept);
  // A job that has never run counts as having waited long enough.
  const double waited = job.executedAt ? (call.now - *job.executedAt).TotalSeconds() : secondsToRetry;
  // Less than none: the clock was wrong then.
  if (job.jobStatus == AdminJobStatus::WaitToRetry && waited >= 0 && waited < secondsToRetry) return;
  job.jobStatus = AdminJobStatus::Executing;
  job.executedAt = call.now;
  // Failures become part of the job instead of leaving this function, so that Keep stores the new
  // status and count either way.
  try {
    Advance(call, job);
  } catch (const Refusal& refusal) {
    Fail(call, job, refusal.error.message);
  } catch (const std::exception& failure) {
    Fail(call, job, failure.what());
  }
  Keep(call, job);
}

}  // namespace Server
