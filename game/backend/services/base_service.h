#pragma once
#include "game/backend/http/qov_http_client.h"

namespace Qov {

/// One domain of the backend: each of its operations is one request, whose result becomes what the caller wants.
class BaseService {
public:
  BaseService(QovHttpClient& httpClient, QovApp& app) : _httpClient(httpClient), _app(app) {}
  BaseService(const BaseService&) = delete;

protected:
  QovHttpClient& _httpClient;
  QovApp& _app;
};

}  // namespace Qov
