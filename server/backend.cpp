#include "server/backend.h"

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "server/accounts.h"

namespace Server {

static Reply Refuse(const Refusal& refusal) {
  Value error = Value::Table{{"Message", refusal.message}, {"Code", refusal.code}, {"TrackCode", nullptr}};
  return {refusal.status, WriteJson(Value::Table{{"Data", nullptr}, {"Error", std::move(error)}})};
}

Backend::Backend(Settings settings) : settings(std::move(settings)) { Start(); }

void Backend::Start() {
  Kill();
  if (!Files::MakeFolder(settings.folder)) throw std::runtime_error("can't keep anything in " + settings.folder);
  store = std::make_unique<Store>(settings.folder + "/backend.db");
  http = std::make_unique<Http>([this](const Request& request) { return Answer(request); });
  http->SetFaults(faultsNow);
  isRunning = true;
  thread = std::thread([this] { Run(); });
  if (!http->Open(settings.port)) {
    Kill();
    throw std::runtime_error("port " + std::to_string(settings.port) + " is taken");
  }
  settings.port = http->Port();
}

void Backend::Kill() {
  if (!isRunning) return;
  isRunning = false;
  store->Abandon();
  thread.join();
  http.reset();
  store.reset();
}

void Backend::Run() {
  while (isRunning) store->DoWaiting(std::chrono::milliseconds(10));
}

std::string Backend::Address() const { return "127.0.0.1:" + std::to_string(settings.port); }

Reply Backend::Answer(const Request& request) try {
  if (request.apiKey != settings.keys.apiKey) return Refuse({"You are not authorized to call this action.", 998, 403});
  std::string part;
  const Route* route = FindRoute(request.method, request.path, part);
  if (!route) return Refuse({"The specified resource was not found.", 990});
  return {200, "{\"Data\":" + CarryOut(*route, request, part) + ",\"Error\":null}"};
} catch (const Refusal& refusal) {
  return Refuse(refusal);
} catch (const DataError& error) {
  return Refuse({"Request object format is not true.", 901});
} catch (const std::exception& error) {
  if (isRunning) LogError(request.path + ": " + error.what());
  return {500, ""};
}

std::string Backend::CarryOut(const Route& route, const Request& request, std::string part) {
  Work work = route.read(request.body);
  std::string answer;
  store->Do([&](Database& data) {
    Call call{data, settings.keys, content, DateTime::UtcNow() + TimeSpan{ahead.load()}};
    call.part = std::move(part);
    if (route.access == Route::Player && !SignIn(call, request.token))
      throw Refusal{"You are not authorized to call this action.", 998, 401};
    answer = work(call);
  });
  return answer;
}

}  // namespace Server
