#include "server/backend.h"

#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "game/backend/live/rpc_events.h"
#include "server/content/documents.h"
#include "server/net/handlers.h"
#include "server/players/accounts.h"
#include "server/players/profile.h"
#include "server/players/recall.h"
#include "server/raids/islands.h"
#include "server/raids/league.h"
#include "server/rewards/claims.h"
#include "server/store/copies.h"

namespace Server {

// Answers to requests that can't be carried out twice, in seconds.
constexpr double secondsRemembered = 300;
constexpr double secondsPaidRemembered = 30 * 24 * 3600;  // a phone without a network asks again days later

constexpr size_t mostVisitors = 100'000;

struct Line {
  int atOnce;          // requests
  size_t mostWaiting;  // each holds a thread and a connection
};
constexpr Line ofPlayer{1, 100};
/// Of all who aren't signed in: a whole city may be behind it. Whoever is refused asks again at once, which costs the
/// others more than if they wait; the connections themselves are bounded.
constexpr Line ofAddress{4, SIZE_MAX};
/// What takes longer to read has a line of its own there, or nobody could sign in behind hundreds of those.
constexpr size_t shortBody = 16 << 10;  // bytes
/// Such ones of all together: once it is read, a body takes up to forty times its room, and hundreds at once would be
/// more than the machine has.
constexpr Line ofAllWithMuch{30, SIZE_MAX};

// Of somebody who isn't signed in, and finds too little left behind that address: less than a phone waits for an
// answer.
constexpr int triesOfStrangers = 7, mostHeld = 100;
constexpr auto betweenTries = std::chrono::milliseconds(500);

constexpr auto timeToRecover = std::chrono::minutes(1);  // when not even the state of a job can be kept

static Reply Refuse(const Refusal& refusal) {
  return {refusal.status, "{\"Data\":null,\"Error\":" + ToJson(refusal.error) + "}"};
}

Backend::Backend(Settings all) : settings(std::move(all)), storage(settings.folder) {
  settings.providers["local"] = [word = settings.keys.localToken](const std::string&, const std::string& token) {
    return !word.empty() && token == word;
  };
}

bool Backend::TakePorts(int port, int socketPort) {
  auto answer = [this](const Request& request) {
    Reply reply = Answer(request);
    reply.time = clock.Look().now;
    std::scoped_lock hold(tampering);
    if (tamper) tamper(request, reply);
    return reply;
  };
  http = std::make_unique<Http>(answer, [this](const Request& request) {
    std::string part;
    return request.method != "POST" || KnowsKey(request, FindRoute(request.method, request.path, part));
  });
  sockets = std::make_unique<Sockets>(settings.keys.socketKeyWord);
  if (!http->Bind(settings.address, port) || !sockets->Open(settings.address, socketPort))
    return http.reset(), sockets.reset(), false;
  settings.port = port, settings.socketPort = socketPort;
  return true;
}

/// One of a hundred that this program keeps for itself, or another one's backend could take the port that a killed one
/// comes back to. They lie below those that the system gives to clients: one that calls a backend which is just
/// starting again could be given the very port that it waits for.
static int NextPort() {
  constexpr int first = 10'000, programs = 200, each = 100;
  static UdpListener nobody;
  static UdpHost guard(nobody);  // holds the first of them
  static const int own = [] {
    for (int program = getpid(), last = program + programs; program < last; ++program)
      if (const int port = first + program % programs * each; guard.Listen(port, 1, "127.0.0.1")) return port;
    return first;
  }();
  static std::atomic<int> next = 0;
  return own + 1 + next++ % (each - 1);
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

/// What a power cut or a deleted file may leave of a store would pass for a new one.
static void ExpectNotEmptied(const std::string& path) {
  std::error_code isMissing;
  const auto size = std::filesystem::file_size(path, isMissing);
  if ((size == 0 || isMissing) && !WayBack(path).empty()) throw DamagedDatabase("the store: nothing is left of it");
}

void Backend::Begin(const std::string& path) {
  inUse = std::make_unique<FolderInUse>(settings.folder, FolderInUse::WithOthers);
  ExpectNotEmptied(path);
  Files::Delete(BegunCopyOf(path));  // one that was broken off may have left the store no room
  store = std::make_unique<Store>(path);
  if (settings.replacesDamaged) store->Data().Examine();
  isRunning = true;
  thread = std::thread([this] { Run(); });
  OnStore([&](Database& data) {
    clock.Begin(data);
    Call call = NewCall(data);
    if (BeginRecall(call)) Log(path + " is new: phones that know another one bring what they have");
    SettleSeasons(call);
    SettleRanks(call);
    SettleBases(call);
    return SettleIslanders(call), 0;
  });
}

void Backend::Open() {
  const std::string path = StoreIn(settings.folder);
  try {
    // For the owner's eyes only: whoever knows the id of a device gets into its account. A folder that was there before
    // may be everybody's.
    const bool isNew = !Files::IsFolder(settings.folder);
    if (!Files::MakeFolder(settings.folder) || (isNew && ::chmod(settings.folder.c_str(), 0700) != 0))
      throw std::runtime_error("nothing can be kept in its folder");
    content.ReadTables();
    try {
      Begin(path);
    } catch (const DamagedDatabase& damage) {
      if (!settings.replacesDamaged) throw;
      End();
      const std::string done = PutCopyBack(path);
      LogError(path + " is damaged, and phones bring what they have: " + damage.what() + "; " +
               (done.empty() ? BeginAnew(path) : done));
      Begin(path);
    }
    copy = std::make_unique<DailyCopy>(path);
    sockets->Begin(path);
    http->SetFaults(faults);
    http->Open();
  } catch (const std::exception& error) {
    End();
    throw std::runtime_error("can't use " + path + ": " + error.what() + AdviceFor(error, path));
  }
}

/// Of all that works on the store.
void Backend::End() {
  copy.reset();
  StopWork();
  store.reset();
  inUse.reset();
}

void Backend::StopWork() {
  if (!isRunning.exchange(false)) return;
  store->Abandon();
  thread.join();
}

void Backend::Kill() {
  if (!isRunning) return;
  http->BreakOff();  // first, or they would hear that the store is gone
  copy.reset();
  StopWork();
  http.reset();
  sockets.reset();
  store.reset();
  inUse.reset();
}

void Backend::Run() {
  while (isRunning) {
    store->DoWaiting(std::chrono::milliseconds(10));
    ContinueJobs();
  }
}

void Backend::ContinueJobs() try {
  const auto now = std::chrono::steady_clock::now();
  if (now < nextJob) return;
  nextJob = now + timeToRecover;
  store->BringOver();
  Call call = NewCall(store->Data());
  ForgetSomething(call);
  ContinueJob(call);
  nextJob = {};
} catch (const std::exception& error) {
  Report("jobs can't go on", error);
}

// ---- what players ask

Call Backend::NewCall(Database& data) {
  const auto [now, sure] = clock.Look();
  return {data, settings.keys, content, storage, random, allowances, now, sure};
}

bool Backend::KnowsKey(const Request& request, const Route* route) const {
  const bool isTool = route && route->access == Route::Tool;
  return !request.apiKey.empty() && request.apiKey == (isTool ? settings.keys.adminKey : settings.keys.apiKey);
}

Reply Backend::Answer(const Request& request) try {
  if (request.method != "POST")
    if (auto document = FindDocument(request.path, content, storage, clock.Look().now)) return std::move(*document);
  std::string part;
  const Route* route = FindRoute(request.method, request.path, part);
  if (!KnowsKey(request, route)) throw Refusal(ServiceError::ForbiddenError, 403);
  if (!route) throw Refusal(ServiceError::NotFound);
  std::string answer = CarryOut(*route, request, part);
  return {200, route->isBare ? std::move(answer) : "{\"Data\":" + answer + ",\"Error\":null}"};
} catch (const Refusal& refusal) {
  return Refuse(refusal);
} catch (const DataError&) {
  return Refuse(Refusal(ServiceError::ValidationFormat));
} catch (const std::exception& error) {
  if (isRunning) Report(request.path, error);
  return {500, ""};
}

/// Of a full disk only the first refusal is news, and then that there is room again.
void Backend::Report(const std::string& doing, const std::exception& error) {
  if (dynamic_cast<const FullDisk*>(&error) && isFull.exchange(true)) return;
  LogTrouble(doing, error, StoreIn(settings.folder));
}

/// A phone asks again when the answer was lost: it must not hear then that its reward is gone. Another one must.
static std::string DoOnce(Call& call, const std::string& request, const std::string& inEarlierStores, double remembered,
                          const Work& work) {
  const std::string key = ToHex(Sha256(request)), earlier = ToHex(Sha256(inEarlierStores));
  const auto ago = [&](double seconds) { return (call.sure - TimeSpan::FromSeconds(seconds)).Ticks(); };
  call.data.Do("DELETE FROM answers WHERE player = ? AND given < ?", call.player, ago(secondsPaidRemembered));
  if (auto answer = call.data.Text("SELECT answer FROM answers WHERE player = ? AND request IN (?, ?) AND given >= ?",
                                   call.player, key, earlier, ago(remembered)))
    return *answer;
  std::string answer = work(call);
  // The later time: a clock that is off for a moment makes nobody pay twice.
  call.data.Do("INSERT OR REPLACE INTO answers(player, request, answer, given) VALUES(?, ?, ?, ?)", call.player, key,
               answer, std::max(call.now, call.sure).Ticks());
  return answer;
}

/// For whom a request counts: a player, or the address where nobody need be signed in.
std::string Backend::WhoAsks(const Route& route, const Request& request) {
  if (route.access == Route::Anyone) return request.address;
  if (route.access == Route::Tool) return "tools";
  {
    std::scoped_lock hold(visiting);
    if (auto known = visitors.find(request.token); known != visitors.end()) return known->second;
  }
  std::string player;
  store->Do([&](Database& data) {
    Call call = NewCall(data);
    if (!SignIn(call, request.token)) throw Refusal(ServiceError::ForbiddenError, 401);
    player = std::to_string(call.player);
  });
  std::scoped_lock hold(visiting);
  if (visitors.size() > mostVisitors) visitors.clear();
  return visitors[request.token] = player;
}

/// Accounts cost nothing, so somebody could fill the disk with a new one whenever the last one has used up its room.
static void ChargeRoom(Call& call, int64_t bytes) {
  auto has = [&](Allowance room, const std::string& whose) {
    return call.allowances.Take(room, whose, call.now, double(bytes));
  };
  if (bytes == 0 || (call.player && has(Allowance::Room, std::to_string(call.player)))) return;
  if (!has(Allowance::RoomForAddress, call.address)) throw TooOften();
}

static bool IsPlayers(const Route& route) { return route.access != Route::Anyone && route.access != Route::Tool; }

/// While a link or a stranger is read, somebody else confirms who that is, which may take long: no upload waits for it.
static const char* LineWithMuch(const Route& route) {
  if (route.access == Route::Linking) return "links with much";
  return IsPlayers(route) ? "players with much" : "strangers with much";
}

std::string Backend::CarryOut(const Route& route, const Request& request, const std::string& part) {
  const std::string client = WhoAsks(route, request);
  const auto [atOnce, mostWaiting] = IsPlayers(route) ? ofPlayer : ofAddress;
  const bool isMuch = request.body.size() > shortBody, waitsApart = !IsPlayers(route) && isMuch;
  const std::string line = client + (waitsApart ? " with much" : "");
  std::optional<Turns::Turn> turn(std::in_place, turns, line, atOnce, mostWaiting), turnOfMuch;
  if (isMuch && route.access != Route::Tool)
    turnOfMuch.emplace(turns, LineWithMuch(route), ofAllWithMuch.atOnce, ofAllWithMuch.mostWaiting);
  if (!isRunning) throw std::runtime_error("it has ended meanwhile");  // or all that wait would be read first
  if (IsPlayers(route) && request.method == "POST")
    allowances.Expect(Allowance::Bytes, client, clock.Look().now, double(request.body.size()));
  if (route.access == Route::Once) ExpectAtMost(request.body.size(), longestClaim);
  const Work work = route.read(request.body, settings.providers);
  for (int tries = IsPlayers(route) ? 1 : triesOfStrangers;; --tries) try {
      return CarryOutNow(route, request, part, work);
    } catch (const Refusal& refusal) {
      if (refusal.status != tooOften || tries == 1) throw;
      if (waitsApart) {  // it keeps its place: without, more of them would be in memory
        std::this_thread::sleep_for(betweenTries);
        continue;
      }
      turn.reset();
      Hold(client);
      turn.emplace(turns, line, atOnce, mostWaiting);
    }
}

/// Whoever finds no room for a new account waits here for some of it to come back, as all others behind that address
/// do. Refused at once, they would lose it to somebody who asks without a pause.
void Backend::Hold(const std::string& client) {
  const Turns::Turn place(turns, client + " later", mostHeld, 0);
  std::this_thread::sleep_for(betweenTries);
}

std::string Backend::CarryOutNow(const Route& route, const Request& request, const std::string& part,
                                 const Work& work) {
  std::string answer;
  int64_t grown = 0;  // bytes
  store->Do([&](Database& data) {
    const int64_t size = data.Size();
    Call call = NewCall(data);
    call.part = part;
    call.id = request.id;
    call.address = request.address;
    clock.Keep(data);
    if (IsPlayers(route) && !SignIn(call, request.token)) throw Refusal(ServiceError::ForbiddenError, 401);
    if (route.access == Route::Once) {
      const std::string same = std::to_string(call.session) + request.path + "\n" + request.body;
      answer = DoOnce(call, same, same, secondsRemembered, work);
    } else if (route.access == Route::Paid && !request.id.empty()) {
      answer = DoOnce(call, request.path + "\n" + request.id, request.id, secondsPaidRemembered, work);
    } else {
      answer = work(call);
    }
    if (IsPlayers(route) && request.method == "POST")
      allowances.Expect(Allowance::Bytes, std::to_string(call.player), call.now, double(answer.size()));
    grown = data.Size() - size;
    if (route.access != Route::Tool) ChargeRoom(call, grown);
  });
  if (grown > 0 && isFull.exchange(false)) Log("the disk has room again");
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
  return sockets->Send(player, packet, payload);
}

int Backend::GiveResources(int64_t player, const std::vector<GameResource>& resources) {
  return sockets->SendList(player, "add-resources", ToValue(TypeOf<std::vector<GameResource>>(), &resources));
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

int Backend::CountSockets() { return sockets->Count(); }

void Backend::LeaveNotice(int64_t player, const NoticeBoardViewModel& notice) {
  OnStore([&](Database& data) { return Server::LeaveNotice(data, player, notice), 0; });
}

}  // namespace Server
