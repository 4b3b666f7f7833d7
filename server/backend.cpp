#include "server/backend.h"

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "server/handlers.h"
#include "server/islands.h"

namespace Server {

constexpr double secondsRemembered = 300;  // the answer to a request that can't be carried out twice

static Reply Refuse(const Refusal& refusal) {
  return {refusal.status, "{\"Data\":null,\"Error\":" + ToJson(refusal.error) + "}"};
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
  store->Do([this](Database& data) {
    Call call = NewCall(data);
    SettleIslanders(call);
  });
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

Call Backend::NewCall(Database& data) {
  return {data, settings.keys, content, random, DateTime::UtcNow() + TimeSpan{ahead.load()}};
}

Reply Backend::Answer(const Request& request) try {
  if (request.apiKey != settings.keys.apiKey) throw Refusal(ServiceError::ForbiddenError, 403);
  std::string part;
  const Route* route = FindRoute(request.method, request.path, part);
  if (!route) throw Refusal(ServiceError::NotFound);
  return {200, "{\"Data\":" + CarryOut(*route, request, std::move(part)) + ",\"Error\":null}"};
} catch (const Refusal& refusal) {
  return Refuse(refusal);
} catch (const DataError&) {
  return Refuse(Refusal(ServiceError::ValidationFormat));
} catch (const std::exception& error) {
  if (isRunning) LogError(request.path + ": " + error.what());
  return {500, ""};
}

/// A phone asks again when the answer was lost: it must not hear then that its reward is gone.
static std::string DoOnce(Call& call, const Request& request, const Work& work) {
  const std::string key = ToHex(Sha256(request.path + "\n" + request.body));
  call.data.Do("DELETE FROM answers WHERE player = ? AND given < ?", call.player,
               (call.now - TimeSpan::FromSeconds(secondsRemembered)).Ticks());
  if (auto answer = call.data.Text("SELECT answer FROM answers WHERE player = ? AND request = ?", call.player, key))
    return *answer;
  std::string answer = work(call);
  call.data.Do("INSERT INTO answers(player, request, answer, given) VALUES(?, ?, ?, ?)", call.player, key, answer,
               call.now.Ticks());
  return answer;
}

std::string Backend::CarryOut(const Route& route, const Request& request, std::string part) {
  Work work = route.read(request.body);
  std::string answer;
  store->Do([&](Database& data) {
    Call call = NewCall(data);
    call.part = std::move(part);
    if (route.access != Route::Anyone && !SignIn(call, request.token)) throw Refusal(ServiceError::ForbiddenError, 401);
    answer = route.access == Route::Once ? DoOnce(call, request, work) : work(call);
  });
  return answer;
}

}  // namespace Server
