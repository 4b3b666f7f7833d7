#pragma once
#include "game/backend/http/engine_http_client.h"

namespace Qov {

/// A transport that hands on every answer, whatever its status, and repeats less.
class MsHttpClient : public IHttpClient {
public:
  MsHttpClient();
  void SetRequestHeader(const std::string& key, const std::string& value) override;
  Task<HttpAnswer> PostAsync(std::string uri, std::string content, Cancellation cancellation) override;
  Task<HttpAnswer> GetAsync(std::string url, Cancellation cancellation) override;

private:
  HttpClient _httpClient;
};

namespace CustomDnsResolver {
/// Of the server that knows the addresses of all hosts.
const std::string& Resolve(const std::string& host);
}  // namespace CustomDnsResolver

}  // namespace Qov
