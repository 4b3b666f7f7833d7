/*
 * Sends a message through a chain of handlers and throws failures by kind. HttpClient adds the
 * common headers and one time limit for the whole chain; PlainHttpHandler makes the request and
 * waits until it is done or cancelled.
 */
#include "engine/net/http_client.h"

#include "engine/time/clock.h"

namespace Engine {

bool IsNetworkError(const std::exception_ptr& failure) {
  if (!failure) return false;
  try {
    std::rethrow_exception(failure);
  } catch (const HttpFailure&) {
    return true;
  } catch (const Cancelled&) {
    return true;
  } catch (const std::nested_exception& wrapping) {
    // What is wrapped may itself wrap something, so this goes down until a known type or the end.
    return IsNetworkError(wrapping.nested_ptr());
  } catch (...) {
    return false;
  }
}

[[noreturn]] static void Throw(const WebRequest& request) {
  switch (request.Failure()) {
    case WebFailure::Timeout:
      throw HttpTimeout(request.Error());
    case WebFailure::Cancelled:
      throw Cancelled();
    case WebFailure::Socket:
    case WebFailure::UnknownHost:
      throw SocketFailure(request.Error());
    default:
      throw HttpFailure(request.Error());
  }
}

Task<HttpAnswer> PlainHttpHandler::Send(HttpMessage message, Cancellation cancellation) {
  WebRequest request(message.address, message.method, message.body);
  for (auto& [name, value] : message.headers) request.SetHeader(name, value);
  Task<> sending = request.Send();
  co_await Until([&] { return sending.IsDone() || cancellation.IsCancelled(); });
  cancellation.ThrowIfCancelled();
  // A protocol error still has a status and a text, so it is returned as an answer.
  if (request.Result() != WebResult::Success && request.Result() != WebResult::ProtocolError) Throw(request);
  co_return HttpAnswer{request.Status(), request.TakeText(), request.Headers()};
}

Task<HttpAnswer> HttpClient::Send(HttpMessage message, Cancellation cancellation) {
  for (auto& [name, value] : headers)
    if (!message.headers.Contains(name)) message.headers[name] = value;
  // This copy keeps the handlers alive while the call is suspended.
  std::shared_ptr<HttpHandler> chain = handler;
  double deadline = timeout > 0 ? Time::Real() + timeout : std::numeric_limits<double>::infinity();
  Cancellation both = cancellation.Within(timeout);
  try {
    co_return co_await chain->Send(std::move(message), both);
  } catch (const Cancelled&) {
    // The caller and the time limit both show up as Cancelled; the clock tells them apart. Without
    // a limit the deadline is infinite, so it is passed on.
    if (cancellation.IsCancelled() || Time::Real() < deadline) throw;
  }
  throw HttpTimeout("no answer in time");
}

}  // namespace Engine
