/*
 * Checks the connection test against a local server and against an address where nobody answers.
 * The first case asks the functions directly, the second watches the text that a waiting player
 * sees. In both, an address beginning with the server's root stands for being online.
 */
#include "game/core/files/network_utils.h"

#include "engine/ui/label.h"
#include "game/backend/http/network_and_game_version_checker.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/add_with.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestServer, "any answer means a connection; without one there is none") {
  server.Get("/broken", [](const httplib::Request&, httplib::Response& response) {
    // Even an error counts as a connection, and its body is still handed out as text; status 0 is
    // left for no answer at all.
    response.status = 500;
    response.set_content("{}", "application/json");
  });
  auto ask = [&](std::string address) -> Task<> {
    NetworkUtils::UrlToCheckConnection() = address;
    bool isOnline = co_await NetworkUtils::CheckConnectionAsync();
    std::optional<std::string> text = co_await NetworkUtils::GetJSONFromURl(address);
    WebRequest request = co_await NetworkUtils::GetFromUrl(address);
    bool isExpected = address.starts_with(root);
    CHECK(isOnline == isExpected);
    CHECK(text == (isExpected ? std::optional<std::string>("{}") : std::nullopt));
    CHECK(request.Status() == (isExpected ? 500 : 0));
  };
  Run(ask(root + "/broken"));
  Run(ask("http://127.0.0.1:1/nobody"));
}

TEST_CASE_FIXTURE(TestServer, "somebody who waits reads what is being checked") {
  DataFolder folder;
  UseTextTable();
  server.Get("/", [](const httplib::Request&, httplib::Response&) {});
  for (const std::string& address : {root + "/", std::string("http://127.0.0.1:1/")}) {
    NetworkUtils::UrlToCheckConnection() = address;
    Node* node = NewNode("checker");
    auto* text = node->Add<Label>();
    // Kept off until the label is linked, so that the checker doesn't wake without it.
    node->SetActive(false);
    auto* checker = node->Add<Qov::NetworkAndGameVersionChecker>();
    Link(*checker, "txtLoading", text);
    node->SetActive(true);
    checker->StartRoutine(checker->IEUpdateCheckingGameVersionTxt());
    // There already, without a frame: the routine runs up to its first wait when it is started.
    CHECK(text->Text() == "Checking game version .");
    Frame(2);
    while (RequestsUnderWay() > 0) Frame();
    Frame(3);
    const bool isOnline = address.starts_with(root);
    CHECK(checker->IsNetworkAvailable() == isOnline);
    CHECK(checker->DoneCheckingGameVersion() == isOnline);
    CHECK(text->Text() == (isOnline ? "Checking game version" : "Checking network connection: done"));
    DestroyNow(node);
  }
}
