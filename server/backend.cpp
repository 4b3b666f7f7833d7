#include "server/backend.h"

#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "game/backend/live/rpc_events.h"
#include "server/accounts.h"
#include "server/claims.h"
#include "server/documents.h"
#include "server/handlers.h"
#include "server/islands.h"
#include "server/league.h"
#include "server/profile.h"

namespace Server {

constexpr const char* storeFile = "/backend.db";
// Answers to requests that can't be carried out twice, in seconds.
constexpr double secondsRemembered = 300;
constexpr double secondsPaidRemembered = 30 * 24 * 3600;  // a phone without a network asks again days later

constexpr auto timeToRecover = std::chrono::minutes(1);  // when not even the state of a job can be kept

static Reply Refuse(const Refusal& refusal) {
  return {refusal.status, "{\"Data\":null,\"Error\":" + ToJson(refusal.error) + "}"};
}

Backend::Backend(Settings settings) : settings(std::move(settings)), storage(this->settings.folder) {}

bool Backend::TakePorts(int port, int socketPort) {
  http = std::make_unique<Http>([this](const Request& request) {
    Reply reply = Answer(request);
    reply.time = clock.Look().now;
    std::scoped_lock hold(tampering);
    if (tamper) tamper(request, reply);
    return reply;
  });
  sockets = std::make_unique<Sockets>(settings.keys.socketKeyWord);
  if (!http->Bind(port) || !sockets->Open(socketPort)) return http.reset(), sockets.reset(), false;
  settings.port = port, settings.socketPort = socketPort;
  return true;
}

/// Below those that the system gives to clients: one that calls a backend which is just starting again could be given
/// the very port that it waits for.
static int NextPort() {
  constexpr int first = 10'000, count = 20'000;
  static std::atomic<int> next = getpid() * 64;
  return first + next++ % count;
}

bool Backend::FindPorts() {
  for (int tries = settings.port ? 1 : 100; tries > 0; --tries) {
    const int port = settings.port ? settings.port : NextPort();
    if (TakePorts(port, settings.socketPort ? settings.socketPort : port)) return true;
  }
  return false;
}

bool Backend::Start() {
  Kill();
  if (!FindPorts()) return false;
  Open();
  return true;
}

void Backend::Open() try {
  // For the owner's eyes only: whoever knows the id of a device gets into its account.
  if (!Files::MakeFolder(settings.folder) || ::chmod(settings.folder.c_str(), 0700) != 0)
    throw std::runtime_error("nothing can be kept in its folder");
  store = std::make_unique<Store>(settings.folder + storeFile);
  content.ReadTables();
  isRunning = true;
  thread = std::thread([this] { Run(); });
  OnStore([this](Database& data) {
    clock.Begin(data);
    Call call = NewCall(data);
    SettleSeasons(call);
    SettleRanks(call);
    SettleBases(call);
    return SettleIslanders(call), 0;
  });
  http->SetFaults(faults);
  http->Open();
} catch (const std::exception& error) {
  StopWork();
  store.reset();
  throw std::runtime_error("can't use " + settings.folder + storeFile + ": " + error.what());
}

void Backend::StopWork() {
  if (!isRunning.exchange(false)) return;
  store->Abandon();
  thread.join();
}

void Backend::Kill() {
  if (!isRunning) return;
  http->BreakOff();  // first, or they would hear that the store is gone
  StopWork();
  http.reset();
  sockets.reset();
  store.reset();
}

void Backend::Run() {
  while (isRunning) {
    store->DoWaiting(std::chrono::milliseconds(10));
    sockets->Poll(store->Data());
    ContinueJobs();
  }
}

void Backend::ContinueJobs() try {
  const auto now = std::chrono::steady_clock::now();
  if (now < nextJob) return;
  nextJob = now + timeToRecover;
  store->BringOver();
  Call call = NewCall(store->Data());
  ContinueJob(call);
  nextJob = {};
} catch (...) {
  LogError("jobs can't go on", std::current_exception());
}

// ---- what players ask

Call Backend::NewCall(Database& data) {
  const auto [now, sure] = clock.Look();
  return {data, settings.keys, content, storage, random, now, sure};
}

Reply Backend::Answer(const Request& request) try {
  if (request.method != "POST")
    if (auto document = FindDocument(request.path, content, storage, clock.Look().now)) return *document;
  std::string part;
  const Route* route = FindRoute(request.method, request.path, part);
  const bool isTool = route && route->access == Route::Tool;
  const std::string& key = isTool ? settings.keys.adminKey : settings.keys.apiKey;
  if (request.apiKey.empty() || request.apiKey != key) throw Refusal(ServiceError::ForbiddenError, 403);
  if (!route) throw Refusal(ServiceError::NotFound);
  std::string answer = CarryOut(*route, request, std::move(part));
  return {200, route->isBare ? std::move(answer) : "{\"Data\":" + answer + ",\"Error\":null}"};
} catch (const Refusal& refusal) {
  return Refuse(refusal);
} catch (const DataError&) {
  return Refuse(Refusal(ServiceError::ValidationFormat));
} catch (const std::exception& error) {
  if (isRunning) LogError(request.path + ": " + error.what());
  return {500, ""};
}

/// A phone asks again when the answer was lost: it must not hear then that its reward is gone. Another one must.
static std::string DoOnce(Call& call, const std::string& request, double remembered, const Work& work) {
  const std::string key = ToHex(Sha256(request));
  const auto ago = [&](double seconds) { return (call.sure - TimeSpan::FromSeconds(seconds)).Ticks(); };
  call.data.Do("DELETE FROM answers WHERE player = ? AND given < ?", call.player, ago(secondsPaidRemembered));
  if (auto answer = call.data.Text("SELECT answer FROM answers WHERE player = ? AND request = ? AND given >= ?",
                                   call.player, key, ago(remembered)))
    return *answer;
  std::string answer = work(call);
  call.data.Do("INSERT OR REPLACE INTO answers(player, request, answer, given) VALUES(?, ?, ?, ?)", call.player, key,
               answer, call.now.Ticks());
  return answer;
}

std::string Backend::CarryOut(const Route& route, const Request& request, std::string part) {
  Work work = route.read(request.body);
  std::string answer;
  store->Do([&](Database& data) {
    Call call = NewCall(data);
    call.part = std::move(part);
    call.id = request.id;
    clock.Keep(data);
    const bool isPlayers = route.access != Route::Anyone && route.access != Route::Tool;
    if (isPlayers && !SignIn(call, request.token)) throw Refusal(ServiceError::ForbiddenError, 401);
    if (route.access == Route::Once)
      answer = DoOnce(call, std::to_string(call.session) + request.path + "\n" + request.body, secondsRemembered, work);
    else if (route.access == Route::Paid && !request.id.empty())
      answer = DoOnce(call, request.id, secondsPaidRemembered, work);
    else
      answer = work(call);
  });
  return answer;
}

// ---- what tests and developers do

void Backend::SetFaults(const Faults& fresh) {
  faults = fresh;
  if (http) http->SetFaults(fresh);
}

int Backend::OnStore(const std::function<int(Database&)>& work) {
  int result = 0;
  store->Do([&](Database& data) { result = work(data); });
  return result;
}

void Backend::SetTamperer(std::function<void(const Request&, Reply&)> tamperer) {
  std::scoped_lock hold(tampering);
  tamper = std::move(tamperer);
}

void Backend::ActAs(int64_t player, const std::function<void(Call&)>& work) {
  store->Do([&](Database& data) {
    Call call = NewCall(data);
    call.player = player;
    work(call);
  });
}

int Backend::Send(int64_t player, std::string_view packet, const Value& payload) {
  return OnStore([&](Database&) { return sockets->Send(player, packet, payload); });
}

int Backend::GiveResources(int64_t player, const std::vector<GameResource>& resources) {
  return OnStore([&](Database&) {
    return sockets->SendList(player, "add-resources", ToValue(TypeOf<std::vector<GameResource>>(), &resources));
  });
}

int Backend::ShowMessage(int64_t player, const std::string& text, bool forcesQuit) {
  const Value message =
      Value::Table{{"Message", text}, {"Action", forcesQuit ? "force-quit" : ""}, {"Data", Value::Table()}};
  return Send(player, "show-message", message);
}

int Backend::ReloadRemoteValues() {
  const Value action = Value::Table{{"Action", "reload-cloud-config"}, {"Data", Value::Table()}};
  return Send(0, "call-action", action);
}

int Backend::TellOfAnotherDevice(int64_t player) {
  const Value session = Value::Table{{"SessionId", TextForm<Guid>::ToText(Guid::New())}};
  return Send(player, "player-connect", session);
}

int Backend::ChangeProfile(int64_t player, const std::function<void(VnUserProfile&)>& change) {
  return OnStore([&](Database& data) {
    Profile kept(data, player);
    auto profile = FromJson<VnUserProfile>(kept.ToJson());
    std::vector<PlayerCurrencyViewModel> before = profile.currencies;
    change(profile);
    CountGifts(profile.currencies, before);
    kept.SetAll(profile);
    Call call = NewCall(data);
    call.player = player;
    KeepBase(call);
    std::vector<PushedCurrency> currencies;
    for (const PlayerCurrencyViewModel& now : profile.currencies)
      currencies.push_back({{}, now.currencyId, now.amount, FindOrAdd(before, {{}, now.currencyId}).amount});
    const Value document = ToValue(TypeOf<VnUserProfile>(), &profile);
    sockets->SendList(player, "load-resource", document["Gears"], "CharacterGears");
    sockets->SendList(player, "load-resource", document["Heroes"], "PlayerHeros");
    return sockets->SendList(player, "load-resource", ToValue(TypeOf<std::vector<PushedCurrency>>(), &currencies),
                             "PlayerCurrencies");
  });
}

int Backend::CountSockets() {
  return OnStore([&](Database&) { return sockets->Count(); });
}

void Backend::LeaveNotice(int64_t player, const NoticeBoardViewModel& notice) {
  OnStore([&](Database& data) { return Server::LeaveNotice(data, player, notice), 0; });
}

}  // namespace Server
