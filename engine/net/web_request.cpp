/*
 * Runs HTTP requests through libcurl on one background thread and brings each answer back to the
 * main thread. Send copies the request into a Transfer, counts it in underWay and adds it to the
 * thread's waiting list, or has it settled as refused when it may not leave. The thread drives its
 * transfers through one multi handle and passes each finished one through OnMainThread to Settle,
 * which works out the result and completes the Send. A Transfer's plain fields belong to one side
 * at a time; cancelled and progress are shared, hence atomic.
 */
#include "engine/net/web_request.h"

#include <curl/curl.h>

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/base/strings.h"
#include "engine/files/device.h"
#include "engine/format/number.h"
#include "engine/routines/runner.h"

namespace Engine {

struct WebRequest::Transfer {
  // Written before it starts.
  std::string address, method, body;
  std::vector<std::string> headers;
  float timeout = 0;
  size_t largest = 0;
  // Shared while it runs.
  std::atomic<bool> cancelled = false;
  std::atomic<float> progress = 0;
  // The transfer thread's until it is done, then the main thread's.
  std::string text, error;
  Map<std::string, std::string> answerHeaders;
  bool areHeadersWhole = false;
  int status = 0;
  CURLcode code = CURLE_OK;
  char details[CURL_ERROR_SIZE] = "";
  curl_slist* list = nullptr;

  WebResult result = WebResult::InProgress;
  WebFailure failure = WebFailure::None;
  Completion<> done;
};
using Transfer = WebRequest::Transfer;

// Raised in Send and lowered in Settle, which runs on the main thread; it is a plain int, so Send
// has to be called there too.
static int underWay = 0;
int RequestsUnderWay() { return underWay; }

void WaitForRequests(float seconds) {
  WaitForRequests(seconds, [] { return underWay > 0; });
}

void WaitForRequests(float seconds, const std::function<bool()>& isBusy) {
  using Clock = std::chrono::steady_clock;
  HoldRequests(false);
  const auto end = Clock::now() + std::chrono::duration<float>(seconds);
  while (isBusy() && Clock::now() < end) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Settle runs in here, so without this call underWay would not fall. RunWoken comes after it,
    // so that whoever waited goes on in the same round, before isBusy is asked again.
    RoutineRunner::RunMainThreadActions();
    RoutineRunner::RunWoken();
  }
}

static bool (*requestWatcher)(const WebRequest&) = nullptr;
void WatchRequests(bool (*mayLeave)(const WebRequest& request)) { requestWatcher = mayLeave; }

static std::atomic<bool> areHeld = false;

// ---- the thread that all requests share

class TransferThread {
public:
  static TransferThread& Get() {
    static TransferThread thread;
    return thread;
  }
  void Add(std::shared_ptr<Transfer> transfer) {
    {
      std::scoped_lock hold(lock);
      waiting.push_back(std::move(transfer));
    }
    Wake();
  }
  /// One that can't leave the device.
  static void Refuse(std::shared_ptr<Transfer> transfer) {
    transfer->code = CURLE_COULDNT_CONNECT;
    OnMainThread([transfer] { Settle(*transfer); });
  }
  void Wake() { curl_multi_wakeup(multi); }
  void TakeHeld() {
    if (std::scoped_lock hold(lock); waiting.empty()) return;
    Wake();
  }

private:
  TransferThread() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    thread = std::thread([this] { Run(); });
  }
  ~TransferThread() {
    quitting = true;
    Wake();
    thread.join();
    curl_multi_cleanup(multi);
  }

  void Run() {
    while (!quitting) {
      TakeNew();
      int running = 0;
      curl_multi_perform(multi, &running);
      FinishDone();
      // Sleeps for up to a second, or until a socket has something or Wake is called. Curl
      // remembers a wake that comes before the poll, so a transfer added just after TakeNew isn't
      // left waiting.
      curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }
    for (auto& [easy, transfer] : active) {
      curl_multi_remove_handle(multi, easy);
      curl_easy_cleanup(easy);
      curl_slist_free_all(transfer->list);
    }
  }

  void TakeNew() {
    if (areHeld) return;
    std::vector<std::shared_ptr<Transfer>> added;
    {
      std::scoped_lock hold(lock);
      added.swap(waiting);
    }
    for (auto& transfer : added) {
      CURL* easy = Prepare(*transfer);
      active[easy] = transfer;
      curl_multi_add_handle(multi, easy);
    }
  }

  // Curl keeps pointers into the Transfer: body, details and the callbacks' data aren't copied.
  // The shared_ptr in active keeps it alive until the handle is cleaned up.
  static CURL* Prepare(Transfer& transfer) {
    CURL* easy = curl_easy_init();
    curl_easy_setopt(easy, CURLOPT_URL, transfer.address.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 16L);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.details);
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, long(transfer.timeout * 1000));
    if (transfer.method == "HEAD") {
      curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
    } else if (transfer.method != "GET") {
      // POSTFIELDS already makes this a POST, and CUSTOMREQUEST only replaces the word, for a PUT,
      // say. It stays null for POST, because a word set here would also be used after a redirect
      // that turns a POST into a GET.
      curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.body.size()));
      curl_easy_setopt(easy, CURLOPT_POSTFIELDS, transfer.body.data());
      curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, transfer.method == "POST" ? nullptr : transfer.method.c_str());
    }
    transfer.headers.push_back("Expect:");  // large bodies go at once
    for (const std::string& header : transfer.headers) transfer.list = curl_slist_append(transfer.list, header.c_str());
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.list);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, &transfer);
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, &TellProgress);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, &transfer);
    return easy;
  }

  // Curl gives the unnamed size as 1, so size counts the bytes. Returning less makes curl stop
  // with CURLE_WRITE_ERROR, which Settle turns into DataProcessingError. With largest at 100 and
  // 90 bytes there, 10 more fit and 11 end the transfer.
  static size_t TakeBody(char* bytes, size_t, size_t size, Transfer* transfer) {
    if (transfer->text.size() + size > transfer->largest) return 0;
    transfer->text.append(bytes, size);
    return size;
  }
  // Called for each header line, line end included. A status line begins a new answer, so what
  // came before it is dropped; the empty line ends the headers, which FinishDone checks for. Names
  // are kept in lower case, the form Header looks for, and one that comes twice keeps its last
  // value.
  static size_t TakeHeader(char* bytes, size_t, size_t size, Transfer* transfer) {
    std::string_view line(bytes, size);
    if (line.starts_with("HTTP/")) transfer->answerHeaders.Clear(), transfer->text.clear();  // of a redirect
    if (line.starts_with("HTTP/")) transfer->areHeadersWhole = false;
    if (line == "\r\n" || line == "\n") transfer->areHeadersWhole = true;
    size_t colon = line.find(':');
    if (colon != line.npos) transfer->answerHeaders[ToLower(line.substr(0, colon))] = Trimmed(line.substr(colon + 1));
    return size;
  }
  // The total is 0 while the length is unknown, and progress then stays put until Settle sets it
  // to 1 on success. A return other than 0 makes curl abort, which is how Cancel takes effect.
  static int TellProgress(Transfer* transfer, curl_off_t total, curl_off_t done, curl_off_t, curl_off_t) {
    if (total > 0) transfer->progress = float(done) / float(total);
    return transfer->cancelled;
  }

  void FinishDone() {
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      // Handle, code and status are read first, since the message doesn't outlive
      // curl_multi_remove_handle and the status goes with the handle. The local shared_ptr keeps
      // the Transfer when active lets go of it.
      CURL* easy = message->easy_handle;
      std::shared_ptr<Transfer> transfer = active[easy];
      transfer->code = message->data.result;
      // The library takes an answer that breaks off among its headers for a whole one without a body.
      if (transfer->code == CURLE_OK && !transfer->areHeadersWhole) transfer->code = CURLE_PARTIAL_FILE;
      long status = 0;
      curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
      transfer->status = int(status);
      curl_multi_remove_handle(multi, easy);
      curl_easy_cleanup(easy);
      curl_slist_free_all(std::exchange(transfer->list, nullptr));
      active.erase(easy);
      OnMainThread([transfer] { Settle(*transfer); });
    }
  }

  static WebFailure FailureOf(const Transfer& transfer) {
    if (transfer.cancelled) return WebFailure::Cancelled;
    switch (transfer.code) {
      case CURLE_OPERATION_TIMEDOUT:
        return WebFailure::Timeout;
      case CURLE_COULDNT_RESOLVE_HOST:
        return WebFailure::UnknownHost;
      case CURLE_COULDNT_CONNECT:
      case CURLE_SEND_ERROR:
      case CURLE_RECV_ERROR:
      case CURLE_GOT_NOTHING:
      case CURLE_PARTIAL_FILE:
        return WebFailure::Socket;
      case CURLE_PEER_FAILED_VERIFICATION:
      case CURLE_SSL_CONNECT_ERROR:
        return WebFailure::Certificate;
      default:
        return WebFailure::Other;
    }
  }

  // A 404 is a ProtocolError whose failure stays None, since an answer did come. A damaged answer
  // keeps its status, while other failures report 0. The code is asked before cancelled, so a
  // Cancel that comes after the whole answer doesn't make it a failure.
  static void Settle(Transfer& transfer) {
    bool isDamaged = transfer.code == CURLE_WRITE_ERROR || transfer.code == CURLE_BAD_CONTENT_ENCODING;
    if (transfer.code == CURLE_OK) {
      transfer.result = transfer.status >= 400 ? WebResult::ProtocolError : WebResult::Success;
      if (transfer.status >= 400) transfer.error = "the server answered " + std::to_string(transfer.status);
      transfer.progress = 1;
    } else {
      transfer.result = isDamaged ? WebResult::DataProcessingError : WebResult::ConnectionError;
      transfer.failure = FailureOf(transfer);
      transfer.error = *transfer.details ? transfer.details : curl_easy_strerror(transfer.code);
      transfer.status = isDamaged ? transfer.status : 0;
    }
    // Both come last: whoever goes on after done finds the result in place and this request no
    // longer counted.
    --underWay;
    transfer.done.SetResult();
  }

  CURLM* multi;
  std::thread thread;
  std::atomic<bool> quitting = false;
  std::mutex lock;
  std::vector<std::shared_ptr<Transfer>> waiting;
  std::unordered_map<CURL*, std::shared_ptr<Transfer>> active;
};

// The exchange sets the flag and tells what it was: only going from held to free wakes the thread,
// once the flag is down, so that TakeNew sees it.
void HoldRequests(bool isOn) {
  if (areHeld.exchange(isOn) && !isOn) TransferThread::Get().TakeHeld();
}

// ---- requests

WebRequest::WebRequest(std::string address, std::string method, std::string body)
    : address(std::move(address)), method(std::move(method)), body(std::move(body)), transfer(new Transfer) {}

WebRequest::~WebRequest() {
  if (transfer && transfer->result == WebResult::InProgress) Cancel();
}

void WebRequest::SetHeader(std::string_view name, std::string value) {
  std::erase_if(value, [](char c) { return c == '\r' || c == '\n'; });  // one header stays one header
  headers[std::string(name)] = std::move(value);
}

Task<> WebRequest::Send() {
  // Each Send fills a new Transfer with copies, so changing the request afterwards doesn't touch
  // what is under way. The local pointer keeps it until the wait ends, even if the request is
  // destroyed before.
  auto sent = transfer = std::make_shared<Transfer>();
  sent->address = address, sent->method = method, sent->timeout = timeout, sent->largest = largestAnswer;
  if (method != "GET" && method != "HEAD") sent->body = body;
  for (auto& [name, value] : headers) sent->headers.push_back(name + ": " + value);
  ++underWay;
  if (Device::GetReachability() == Device::Reachability::None || (requestWatcher && !requestWatcher(*this)))
    TransferThread::Refuse(sent);
  else
    TransferThread::Get().Add(sent);
  co_await sent->done;
}

void WebRequest::Cancel() {
  // Only the first call wakes the thread, whose poll could otherwise sleep on for up to a second.
  // The result stays InProgress until Settle has run.
  if (!transfer->cancelled.exchange(true)) TransferThread::Get().Wake();
}

WebResult WebRequest::Result() const { return transfer->result; }
WebFailure WebRequest::Failure() const { return transfer->failure; }
const std::string& WebRequest::Error() const { return transfer->error; }
int WebRequest::Status() const { return transfer->status; }
float WebRequest::Progress() const { return transfer->progress; }

// While it runs, the transfer thread may be appending to the text, so an empty one is given out
// instead.
const std::string& WebRequest::Text() const {
  static const std::string nothing;
  return transfer->result == WebResult::InProgress ? nothing : transfer->text;
}
std::string WebRequest::TakeText() { return std::move(transfer->text); }
const Map<std::string, std::string>& WebRequest::Headers() const {
  static const Map<std::string, std::string> none;
  return transfer->result == WebResult::InProgress ? none : transfer->answerHeaders;
}
std::string WebRequest::Header(std::string_view name) const { return Headers().Get(ToLower(name)); }

}  // namespace Engine
