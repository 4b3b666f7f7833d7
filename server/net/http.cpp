#include "server/net/http.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>

#include <random>

#include "engine/net/httplib.h"

namespace Server {

namespace {

using Moments = std::chrono::steady_clock;

constexpr int patience = 5, patienceBetween = 60;             // seconds, within a request and for the next one
constexpr auto timeToLeave = std::chrono::seconds(1);         // for an answer, before its connection may have to go
constexpr size_t mostConnections = 800, mostAtTheDoor = 100;  // together below the files that a program may have open
constexpr size_t largestHead = 32 << 10, largestBody = 8 << 20;  // bytes of a request, as they arrive
// Of all bodies that are larger than players send, who have 300 KB after a year: each is kept until it is answered.
constexpr size_t largeBody = 512 << 10, largeTogether = 256 << 20;

/// One connection, read and written by the library. What it writes goes out in one piece.
class Connection : public httplib::Stream {
public:
  explicit Connection(int handle) : handle(handle) {
    const timeval limit{patience, 0};
    ::setsockopt(handle, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof(limit));
    ::setsockopt(handle, SOL_SOCKET, SO_SNDTIMEO, &limit, sizeof(limit));
    there = AddressOf(::getpeername), here = AddressOf(::getsockname);
  }

  bool WaitForRequest() const {
    pollfd one{handle, POLLIN, 0};
    return next < end || ::poll(&one, 1, patienceBetween * 1000) > 0;
  }
  /// Reading fails after so many further bytes: the library would keep whatever comes.
  void Allow(size_t bytes) { allowed = bytes; }
  /// False when it broke off, or was to. Of a request that never arrived whole, nobody hears: a refusal would be final.
  bool Flush(size_t most = SIZE_MAX) {
    if (isSilent) return false;
    std::string_view rest = std::string_view(written).substr(0, most);
    const bool isWhole = rest.size() == written.size();
    while (!rest.empty()) {
      const ssize_t sent = ::send(handle, rest.data(), rest.size(), MSG_NOSIGNAL);
      if (sent <= 0) return false;
      rest.remove_prefix(size_t(sent));
    }
    written.clear();
    return isWhole;
  }

  bool is_readable() const override { return true; }
  bool is_writable() const override { return true; }
  ssize_t read(char* to, size_t size) override {
    if (allowed == 0) return -1;
    if (next == end) {
      if (!Flush()) return -1;  // it may wait for word to go on
      const ssize_t received = ::recv(handle, buffer.data(), buffer.size(), 0);
      isSilent = received < 0;
      if (received <= 0) return received;
      next = 0, end = size_t(received);
    }
    size = std::min({size, end - next, allowed});
    std::memcpy(to, &buffer[next], size);
    next += size, allowed -= size;
    return ssize_t(size);
  }
  ssize_t write(const char* from, size_t size) override {
    written.append(from, size);
    return ssize_t(size);
  }
  void get_remote_ip_and_port(std::string& ip, int&) const override { ip = there; }
  void get_local_ip_and_port(std::string& ip, int&) const override { ip = here; }
  socket_t socket() const override { return handle; }

  std::string there, here;  // addresses

private:
  std::string AddressOf(decltype(::getpeername)* ask) const {
    sockaddr_storage address{};
    socklen_t size = sizeof(address);
    char text[NI_MAXHOST] = "";
    auto* any = reinterpret_cast<sockaddr*>(&address);
    if (ask(handle, any, &size) == 0) ::getnameinfo(any, size, text, sizeof(text), nullptr, 0, NI_NUMERICHOST);
    return text;
  }

  int handle;
  std::array<char, 4096> buffer;
  size_t next = 0, end = 0, allowed = 0;
  bool isSilent = false;
  std::string written;
};

/// A thread for each connection: one that is kept open between requests holds up nobody else. When there are too many,
/// the system keeps the others waiting.
class Threads : public httplib::TaskQueue {
  using Taken = decltype(std::declval<TaskQueue>().enqueue({}));  // nothing, or in later versions of the library a bool

public:
  Taken enqueue(std::function<void()> work) override {
    std::unique_lock hold(lock);
    ended.wait(hold, [this] { return running < mostConnections + mostAtTheDoor; });
    auto serve = [this, work = std::move(work)] {
      work();
      std::scoped_lock hold(lock);
      --running;
      ended.notify_all();
    };
    for (bool isServed = false; !isServed;) try {
        std::thread(serve).detach();
        isServed = true;
      } catch (const std::system_error&) {  // this machine allows no more threads just now
        ended.wait_for(hold, std::chrono::milliseconds(100));
      }
    ++running;
    return Taken(true);
  }
  void shutdown() override {
    std::unique_lock hold(lock);
    ended.wait(hold, [this] { return running == 0; });
  }

private:
  std::mutex lock;
  std::condition_variable ended;
  size_t running = 0;
};

/// Where two lengths are told, or one that nobody reads, whatever stands in front of this server may find another end
/// than it does: the rest would be somebody else's request. In chunks, a body may bring more headers than are allowed.
bool HasClearEnd(const httplib::Request& request) {
  const std::string length = request.get_header_value("Content-Length");
  const size_t lengths = request.get_header_value_count("Content-Length"),
               chunks = request.get_header_value_count("Transfer-Encoding");
  if (request.method != "POST") return chunks == 0 && lengths <= 1 && length.find_first_not_of('0') == length.npos;
  return chunks == 0 && lengths == 1 && length.find_first_not_of("0123456789") == length.npos;
}

/// All that one household has: over IPv6 that is whatever begins with the same 64 bits. Empty for what is no address.
std::string HouseholdOf(std::string address) {
  if (address.starts_with('['))  // with a port behind it
    address = address.substr(1, address.find(']') - 1);
  else if (std::ranges::count(address, ':') == 1)
    address.resize(address.find(':'));
  address.resize(std::min(address.size(), address.find('%')));  // on which of its networks this machine has met it
  in6_addr all{};
  char text[INET6_ADDRSTRLEN] = "";
  if (::inet_pton(AF_INET, address.c_str(), &all) == 1) return address;
  if (::inet_pton(AF_INET6, address.c_str(), &all) != 1) return "";
  if (IN6_IS_ADDR_V4MAPPED(&all)) return ::inet_ntop(AF_INET, &all.s6_addr[12], text, sizeof(text));
  std::fill_n(&all.s6_addr[8], 8, 0);
  return ::inet_ntop(AF_INET6, &all, text, sizeof(text));
}

/// A proxy on this machine tells for whom it asks, after whatever they have said themselves. Of several lines nobody
/// knows which one it wrote: the library gives them in any order.
std::string OriginOf(const httplib::Request& request) {
  // get_header_value would end at a zero, which anybody can put before the proxy's own words.
  const auto [line, end] = request.headers.equal_range("X-Forwarded-For");
  const std::string passed = line != end && std::next(line) == end ? line->second : "";
  const bool isProxy = request.remote_addr == request.local_addr || request.remote_addr.starts_with("127.");
  const std::string origin = isProxy ? HouseholdOf(passed.substr(passed.find_last_of(", ") + 1)) : "";
  return origin.empty() ? HouseholdOf(request.remote_addr) : origin;
}

}  // namespace

class Http::Listener : public httplib::Server {
public:
  Listener(std::function<Reply(const Request&)> answer, std::function<bool(const Request&)> isWelcome)
      : answer(std::move(answer)), isWelcome(std::move(isWelcome)) {
    new_task_queue = [] { return new Threads; };
    set_payload_max_length(largestBody);
    set_tcp_nodelay(true);
    set_keep_alive_max_count(1'000'000);
    // A port belongs to one server at a time.
    set_socket_options([](socket_t handle) {
      int yes = 1;
      ::setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
    auto handle = [this](const httplib::Request& request, httplib::Response& response) { Answer(request, response); };
    Get(".*", handle);
    Post(".*", handle);
    // By which a proxy finds out whether anybody is there.
    Options(".*", [](const httplib::Request&, httplib::Response& response) {
      response.set_header("Allow", "GET, HEAD, POST, OPTIONS");
    });
    set_pre_routing_handler([=, this](const httplib::Request& request, httplib::Response& response) {
      if (MayHaveBody(request)) return HandlerResponse::Unhandled;
      return handle(request, response), HandlerResponse::Handled;
    });
    // Whatever the library itself refuses is the client's mistake: it would repeat what fails with other numbers.
    // Nobody knows where such a request ends.
    set_error_handler([](const httplib::Request&, httplib::Response& response) {
      if (response.has_header("Date")) return;  // ours
      if (response.status < 500) response.status = 400;
      response.set_header("Connection", "close");
      isLast = true;
    });
  }

  /// The library lets only a few wait until they are let in.
  bool LetWait() { return ::listen(svr_sock_, 4096) == 0; }
  void BreakOff() {
    std::scoped_lock hold(lock);
    isClosing = true;
    for (const auto& [handle, rest] : open) ::shutdown(handle, SHUT_RDWR);
    leaves.notify_all();
  }
  /// The library does so only for a server that ran.
  void GiveUpPort() {
    if (socket_t handle = svr_sock_.exchange(INVALID_SOCKET); handle != INVALID_SOCKET) ::close(handle);
  }
  void SetFaults(const Faults& fresh) {
    std::scoped_lock hold(lock);
    faults = fresh;
    random.seed(fresh.seed);
  }
  void DeliverBelated() {
    std::unique_lock hold(lock);
    const std::vector<Request> arriving = std::exchange(belated, {});
    hold.unlock();
    for (const Request& request : arriving) answer(request);
  }

private:
  static Request Asked(const httplib::Request& request) {
    constexpr std::string_view bearer = "Bearer ";
    std::string token = request.get_header_value("Authorization");
    token.erase(0, token.starts_with(bearer) ? bearer.size() : token.size());
    return {request.method,
            request.path,
            request.body,
            request.get_header_value("ApiKey"),
            token,
            request.get_header_value("RequestId"),
            OriginOf(request)};
  }
  bool MayHaveBody(const httplib::Request& request) const {
    return !isTooMuch && HasClearEnd(request) && isWelcome(Asked(request));
  }

  void Answer(const httplib::Request& request, httplib::Response& response) {
    const Request asked = Asked(request);
    if (Strikes(&Faults::belated)) return PutOff(asked);
    Reply reply{500, "", ""};
    if (Strikes(&Faults::late)) std::this_thread::sleep_for(Delay());
    if (isTooMuch)
      reply.status = 503;  // a phone asks again later
    else if (!HasClearEnd(request))
      reply.status = 400;
    else if (!Strikes(&Faults::refused))
      reply = AnswerInPeace(asked);
    if (Strikes(&Faults::belated)) DeliverBelated();
    response.status = reply.status;
    response.set_header("Date", reply.time.ToText(Engine::DateTime::http));
    response.set_header("Content-Type", reply.type);
    response.body = std::move(reply.body);
  }

  /// Its connection needn't go meanwhile, nor while the answer leaves. Whoever reads that slowly has no right to stay.
  Reply AnswerInPeace(const Request& request) {
    KeepUntil(Moments::time_point::max());
    Reply reply = answer(request);
    KeepUntil(Moments::now() + timeToLeave);
    return reply;
  }
  void KeepUntil(Moments::time_point time) {
    std::scoped_lock hold(lock);
    if (auto one = open.find(ownHandle); one != open.end()) one->second.safeUntil = time;
  }

  void PutOff(const Request& request) {
    isPutOff = true;
    std::scoped_lock hold(lock);
    belated.push_back(request);
  }

  bool process_and_close_socket(socket_t handle) override {
    if (Enter(handle)) Serve(handle);
    std::scoped_lock hold(lock);
    open.erase(handle);
    ::close(handle);
    leaves.notify_one();
    return true;
  }

  /// Between a request's head and its body.
  void Admit(httplib::Request& request, Connection& connection) {
    // Packing takes longer than the whole rest of most answers, and they stay on this machine.
    request.headers.erase("Accept-Encoding");
    request.headers.erase("Content-Type");  // the library would take a form apart, for minutes if it is made so
    request.ranges.clear();                 // each would be another copy of the answer
    isLast = !MayHaveBody(request) || !TakeRoom(request);
    // A packed body is not read: nobody knows how large it becomes.
    const bool hasBody = !isLast && request.method == "POST" && !request.has_header("Content-Encoding");
    connection.Allow(hasBody ? largestBody : 0);
    if (!isLast) return;
    request.headers.erase("Connection");
    request.headers.emplace("Connection", "close");  // or a proxy would send somebody else's request after this one
  }

  /// False when there is none for its body, and it is too much.
  bool TakeRoom(const httplib::Request& request) {
    const size_t told = std::strtoul(request.get_header_value("Content-Length").c_str(), nullptr, 10);
    const size_t size = std::min(largestBody, told);
    if (size <= largeBody) return true;
    ownRoom = size;
    isTooMuch = (roomTaken += size) > largeTogether;
    if (isTooMuch) GiveRoomBack();
    return !isTooMuch;
  }
  void GiveRoomBack() { roomTaken -= std::exchange(ownRoom, 0); }

  /// Later versions of the library want to be told who is asking.
  bool Process(auto& connection, bool& isOver, auto& admit) {
    if constexpr (requires { process_request(connection, "", 0, "", 0, false, isOver, admit); })
      return process_request(connection, connection.there, 0, connection.here, 0, false, isOver, admit);
    else
      return process_request(connection, false, isOver, admit);
  }

  void Serve(int handle) {
    Connection connection(handle);
    auto admit = [&](httplib::Request& request) { Admit(request, connection); };
    bool isOver = false;
    while (!isOver && connection.WaitForRequest()) {
      Note(handle);
      connection.Allow(largestHead);
      isPutOff = isLast = isTooMuch = false;
      if (Strikes(&Faults::dropped)) return;
      const bool isServed = Process(connection, isOver, admit);
      GiveRoomBack();
      if (!isServed || isPutOff) return;
      const size_t most = Strikes(&Faults::lost) ? 0 : Strikes(&Faults::cut) ? Random() % 300 : SIZE_MAX;
      if (!connection.Flush(most) || isLast) return;
      KeepUntil({});
      leaves.notify_one();
    }
  }
  /// Each holds a thread and a file: when there are too many, the one has to go that has asked for nothing for longest.
  /// Who waits for an answer stays.
  bool Enter(int handle) {
    std::unique_lock hold(lock);
    while (open.size() >= mostConnections && !isClosing) {
      const auto now = Moments::now();
      const auto idlest = std::ranges::min_element(
          open, {}, [&](const auto& one) { return std::pair(one.second.safeUntil > now, one.second.begun); });
      if (idlest->second.safeUntil > now) {
        leaves.wait_for(hold, timeToLeave);
        continue;
      }
      ::shutdown(idlest->first, SHUT_RDWR);
      open.erase(idlest);
    }
    open[handle] = {Moments::now()};
    ownHandle = handle;
    return !isClosing;
  }
  void Note(int handle) {
    std::scoped_lock hold(lock);
    if (auto one = open.find(handle); one != open.end()) one->second = {Moments::now()};
  }

  uint32_t Random() {
    std::scoped_lock hold(lock);
    return random();
  }
  bool Strikes(double Faults::* fault) {
    std::scoped_lock hold(lock);
    return faults.*fault > 0 && random() < faults.*fault * 0x1p32;
  }

  std::chrono::milliseconds Delay() {
    std::scoped_lock hold(lock);
    return std::chrono::milliseconds(faults.delay);
  }

  std::function<Reply(const Request&)> answer;
  std::function<bool(const Request&)> isWelcome;
  std::mutex lock;
  struct State {
    Moments::time_point begun;  // its last request
    Moments::time_point safeUntil{};
  };
  std::unordered_map<int, State> open;
  std::condition_variable leaves;  // one of them may
  bool isClosing = false;
  Faults faults;
  std::mt19937 random;
  std::vector<Request> belated;
  std::atomic<size_t> roomTaken = 0;                  // by large bodies
  static inline thread_local size_t ownRoom = 0;      // of that, by this thread's request
  static inline thread_local int ownHandle = -1;      // of this thread's connection
  static inline thread_local bool isPutOff = false;   // the request that it has just brought
  static inline thread_local bool isLast = false;     // whatever may follow it is none
  static inline thread_local bool isTooMuch = false;  // there is no room for its body
};

Http::Http(std::function<Reply(const Request&)> answer, std::function<bool(const Request&)> isWelcome)
    : listener(new Listener(std::move(answer), std::move(isWelcome))) {}
Http::~Http() { Close(); }

void Http::SetFaults(const Faults& faults) { listener->SetFaults(faults); }
void Http::DeliverBelated() { listener->DeliverBelated(); }

bool Http::Bind(const std::string& address, int port) {
  return listener->bind_to_port(address, port) && listener->LetWait();
}

void Http::Open() {
  thread = std::thread([this] { listener->listen_after_bind(); });
  while (!listener->is_running()) std::this_thread::yield();  // one that has not begun can't be stopped
}

void Http::BreakOff() { listener->BreakOff(); }

void Http::Close() {
  if (!thread.joinable()) return listener->GiveUpPort();
  BreakOff();
  listener->stop();
  thread.join();
}

}  // namespace Server
