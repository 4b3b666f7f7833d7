#include "game/backend/http/qov_admin_http_client.h"

#include "engine/base/log.h"
#include "engine/services/failure.h"
#include "game/backend/backend_settings.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/http/retry_handler.h"

namespace Qov {

constexpr float longestAdminCall = 15 * 60;  // seconds: imports take their time

std::string QovAdminHttpClient::BuildQueryString(const std::string& path, const Parameters& queryParams) {
  return BackendSettings::Get().AddressOf(QovAdminHttpPathConst::RootUrl()) + "/" + path + QueryOf(queryParams);
}

HttpClient QovAdminHttpClient::GenerateDefaultHttpClient() {
  HttpClient client(std::make_shared<RetryHandler>(std::make_shared<PlainHttpHandler>()));
  client.timeout = longestAdminCall;
  client.headers["ApiKey"] = QovAdminHttpPathConst::ApiKey();
  return client;
}

Task<HttpAnswer> QovAdminHttpClient::Exchange(const Request& request, Cancellation cancellation) {
  const std::string address = BuildQueryString(request.path, request.queryParams);
  const bool isGet = request.method == MethodType::Get;
  Log("HttpClient Request: " + request.name + " " + address);
  HttpClient client = GenerateDefaultHttpClient();
  HttpMessage message{
      isGet ? "GET" : "POST", address, isGet ? "" : request.body, {{"Content-Type", "application/json"}}};
  if (!isGet) message.headers["RequestId"] = TextForm<Guid>::ToText(Guid::New());  // what is sent twice is done once
  HttpAnswer answer = co_await client.Send(std::move(message), cancellation);
  if (!answer.IsSuccess())
    Log("[*] Qov fail: " + NameOf(request.method) + ": " + request.path + "\n status: " + StatusName(answer.status));
  co_return answer;
}

/// Gives what the failure says.
static std::string TellOfFailure(const std::string& requestName, const std::exception& failure) {
  LogFailure("HttpClient Request: Unhandled Exception for Request " + requestName, std::current_exception());
  return CleanTypeName(typeid(failure)) + ": " + failure.what();
}

Task<std::optional<ServiceError>> QovAdminHttpClient::Send(Request request, Cancellation cancellation,
                                                           const Type& dataType, void* data) {
  try {
    const HttpAnswer answer = co_await Exchange(request, cancellation);
    if (answer.IsSuccess()) co_return ReadAnswer(answer.body, dataType, data);
    co_return ServiceError(answer.body, answer.status);
  } catch (const std::exception& failure) {
    co_return ServiceError::CustomMessage(TellOfFailure(request.name, failure));
  }
}

Task<> QovAdminHttpClient::SendBare(Request request, Cancellation cancellation, const Type& type, void* result) {
  try {
    const HttpAnswer answer = co_await Exchange(request, cancellation);
    if (!answer.IsSuccess()) co_return;
    FromValue(type, result, type.kind == Kind::Text ? Value(answer.body) : ParseJson(answer.body));
  } catch (const std::exception& failure) {
    TellOfFailure(request.name, failure);
  }
}

}  // namespace Qov
