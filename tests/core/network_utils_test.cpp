/*
 * Checks the three web helpers against a local server that answers with an error, and against an
 * address where nobody answers.
 */
#include "game/core/network_utils.h"

#include "tests/engine/test_server.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestServer, "any answer means a connection; without one there is none") {
  server.Get("/broken", [](const httplib::Request&, httplib::Response& response) {
    response.status = 500;
    response.set_content("{}", "application/json");
  });
  // The address is taken by value, since a coroutine can outlive the temporary string of its
  // caller.
  auto ask = [&](std::string address) -> Task<> {
    NetworkUtils::UrlToCheckConnection() = address;
    bool isOnline = co_await NetworkUtils::CheckConnectionAsync();
    std::optional<std::string> text = co_await NetworkUtils::GetJSONFromURl(address);
    WebRequest request = co_await NetworkUtils::GetFromUrl(address);
    bool isExpected = address.starts_with(root);
    CHECK(isOnline == isExpected);
    // Even an answer with status 500 delivers its text and counts as online. Without an answer
    // there is no text, and the status is 0.
    CHECK(text == (isExpected ? std::optional<std::string>("{}") : std::nullopt));
    CHECK(request.Status() == (isExpected ? 500 : 0));
  };
  Run(ask(root + "/broken"));
  Run(ask("http://127.0.0.1:1/nobody"));
}
