/// One HTTP request to the world. Certificates are checked, redirects followed.
///
///   WebRequest request("https://...");
///   request.SetHeader("ApiKey", key);
///   request.timeout = 5;
///   co_await request.Send();
///   if (request.Result() == WebResult::Success) Use(request.Text());
#pragma once
#include "engine/reflection/type.h"
#include "engine/routines/task.h"

namespace Engine {

ENUM(WebResult, InProgress, Success, ConnectionError, ProtocolError, DataProcessingError)

/// Why there was no answer.
ENUM(WebFailure, None, Timeout, UnknownHost, Socket, Certificate, Cancelled, Other)

class WebRequest {
public:
  explicit WebRequest(std::string address, std::string method = "GET", std::string body = "");
  WebRequest(WebRequest&&) = default;
  /// Lets go of it; one that is under way is cancelled.
  ~WebRequest();

  std::string address, method, body;  // a GET carries no body
  float timeout = 0;                  // seconds for the whole request; 0 for none
  size_t largestAnswer = size_t(256) << 20;
  void SetHeader(std::string_view name, std::string value);

  /// Ends with the answer or a failure; never throws for either.
  Task<> Send();
  void Cancel();

  /// ProtocolError is an answer of 400 and above.
  WebResult Result() const;
  WebFailure Failure() const;
  const std::string& Error() const;
  int Status() const;
  float Progress() const;  // 0 to 1 of the download
  const std::string& Text() const;
  std::string TakeText();  // of an answer that is there; nothing is left of it here
  /// Whatever the case of its name; empty when there is none.
  std::string Header(std::string_view name) const;
  const Map<std::string, std::string>& Headers() const;  // names in lower case

  struct Transfer;

private:
  Map<std::string, std::string> headers;
  std::shared_ptr<Transfer> transfer;
};

/// Sent and not yet answered.
int RequestsUnderWay();
/// Everything else stands still until all are answered and whoever waited for them went on; at most for so long.
void WaitForRequests(float seconds);
/// The same for as long as `isBusy` holds: for work that also waits for other threads between its requests.
void WaitForRequests(float seconds, const std::function<bool()>& isBusy);
/// For tests: asked before each request whether it may leave the device.
void WatchRequests(bool (*mayLeave)(const WebRequest& request));
/// For tests: new requests leave the device once they aren't held any more, or `WaitForRequests` is called.
void HoldRequests(bool isOn);

}  // namespace Engine
