/*
 * Sends web requests to a server inside the test and checks result, status, text and the kind of
 * failure. HttpTest sets up the paths; Run drives the loop until a task has finished. The /slow
 * path answers after 400 milliseconds, which leaves room for timeouts and cancelling. The last
 * test does without that server and writes to a raw socket, because it has to break off an answer
 * at each single byte.
 */
#include "engine/net/http_client.h"

#include "tests/engine/test_server.h"

using namespace Engine;

struct HttpTest : TestServer {
  HttpTest() {
    server.Get("/hello", [](const httplib::Request& request, httplib::Response& response) {
      response.set_header("X-Mood", "sunny");
      // Puts the key and the body into the answer, so a test can see what really arrived.
      response.set_content("hello " + request.get_header_value("ApiKey") + request.body, "text/plain");
    });
    server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
      response.set_content(request.body, "text/plain");
    });
    server.Get("/moved", [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/hello"); });
    server.Get("/slow", [this](const httplib::Request&, httplib::Response& response) {
      // Counted before the pause, so that a test can tell that its request is being worked on.
      ++slowlyAsked;
      std::this_thread::sleep_for(std::chrono::milliseconds(400));
      response.set_content("late", "text/plain");
    });
  }
  // The handler of /slow uses slowlyAsked, which is gone before the base class is destroyed. So
  // the server has to stop here already.
  ~HttpTest() override { Stop(); }
  // Atomic because the server's threads count while the test reads.
  std::atomic<int> slowlyAsked = 0;
};

TEST_CASE_FIXTURE(HttpTest, "a web request tells what became of it") {
  struct Case {
    const char *method, *path;
    float timeout;
    WebResult result;
    int status;
    const char* text;
  };
  // All cases are given the same body and key. The text "hello k" shows that a GET leaves the body
  // out and that the key is still sent after a redirect. The last case gives up after 0.1 seconds,
  // before the answer that takes 0.4, and therefore has no status.
  for (const Case& one : {Case{"GET", "/hello", 0, WebResult::Success, 200, "hello k"},
                          {"GET", "/moved", 0, WebResult::Success, 200, "hello k"},
                          {"POST", "/echo", 0, WebResult::Success, 200, "body"},
                          {"HEAD", "/hello", 0, WebResult::Success, 200, ""},
                          {"GET", "/nowhere", 0, WebResult::ProtocolError, 404, ""},
                          {"GET", "/slow", 0.1f, WebResult::ConnectionError, 0, ""}}) {
    CAPTURE(one.path);
    WebRequest request(root + one.path, one.method, "body");
    request.SetHeader("ApiKey", "k");
    request.timeout = one.timeout;
    Run(request.Send());
    CHECK(request.Result() == one.result);
    CHECK(request.Status() == one.status);
    CHECK(request.Text() == one.text);
  }
  WebRequest injecting(root + "/hello");
  injecting.SetHeader("ApiKey", "k\r\nApiKey: other");
  Run(injecting.Send());
  // The line break was taken out of the value, so the rest remains part of the same header instead
  // of starting a second one.
  CHECK(injecting.Text() == "hello kApiKey: other");
  // Names of headers are found whatever their case.
  CHECK(injecting.Header("x-mood") == "sunny");
  WebRequest nobody("http://127.0.0.1:1/");
  Run(nobody.Send());
  CHECK(nobody.Failure() == WebFailure::Socket);
  WebRequest file("file:///etc/hostname");
  Run(file.Send());
  CHECK(file.Result() == WebResult::ConnectionError);
}

TEST_CASE_FIXTURE(HttpTest, "a request that is cancelled ends at once, and not with its answer") {
  constexpr int requests = 6;
  // The count goes on over all requests, so the n-th one is under way when it reaches n.
  // Cancelling before that would not test a request in the middle of its answer.
  auto untilAsked = [&](int number) -> Task<> { co_await Until([&] { return slowlyAsked == number; }); };
  const double began = Time::Real();
  for (int number = 1; number <= requests; ++number) {
    WebRequest request(root + "/slow");
    Task<> sending = request.Send();
    Run(untilAsked(number));
    request.Cancel();
    Run(sending);
    CHECK(request.Result() == WebResult::ConnectionError);
  }
  // Six requests in less than 0.6 seconds; waiting for their answers would take 6 * 0.4 = 2.4.
  CHECK(Time::Real() - began < 0.1 * requests);
}

TEST_CASE_FIXTURE(HttpTest, "an HTTP client throws a failure of its own kind") {
  std::string outcome;
  // The parameters are taken by value, so the coroutine keeps its own copies while it is
  // suspended.
  auto ask = [&](HttpClient client, std::string address, Cancellation cancellation) -> Task<> {
    try {
      HttpAnswer answer = co_await client.Send({"GET", address, "", {}}, cancellation);
      outcome = std::to_string(answer.status);
    } catch (const HttpTimeout&) {
      outcome = "timeout";
    } catch (const SocketFailure&) {
      outcome = "socket";
    } catch (const Cancelled&) {
      outcome = "cancelled";
    }
  };
  HttpClient client;
  Run(ask(client, root + "/nowhere", {}));
  // A status of 404 is still an answer and does not throw.
  CHECK(outcome == "404");
  Run(ask(client, "http://127.0.0.1:1/", {}));
  CHECK(outcome == "socket");
  client.timeout = 0.1f;
  Run(ask(client, root + "/slow", {}));
  CHECK(outcome == "timeout");
  Cancellation cancellation;
  // Cancelled before it is even sent, which must throw just the same.
  cancellation.Cancel();
  Run(ask(client, root + "/hello", cancellation));
  CHECK(outcome == "cancelled");
  try {
    try {
      throw SocketFailure("cut");
    } catch (...) {
      std::throw_with_nested(std::logic_error("while loading"));
    }
  } catch (...) {
    // The outer exception is a logic_error; the network failure is found nested inside it.
    CHECK(IsNetworkError(std::current_exception()));
  }
  CHECK(!IsNetworkError(std::make_exception_ptr(std::logic_error("own mistake"))));
}

TEST_CASE("an answer that breaks off anywhere is a failure") {
  TestLoop loop;
  const std::string answer = "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 2\r\n\r\n{}";
  const int listener = ::socket(AF_INET, SOCK_STREAM, 0);
  // Port 0 lets the system choose a free one, which getsockname reads back below.
  sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  REQUIRE(::bind(listener, reinterpret_cast<sockaddr*>(&address), size) == 0);
  ::listen(listener, 1);
  ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  // Runs from no byte at all up to the whole answer, and only the last round may succeed.
  for (size_t length = 0; length <= answer.size(); ++length) {
    CAPTURE(length);
    WebRequest request("http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)));
    request.Send();
    // Blocks this thread until the request has connected, so the request must get on without the
    // loop.
    const int connection = ::accept(listener, nullptr, nullptr);
    // The question is read before closing, because closing a socket with unread data can reset the
    // connection and lose the answer.
    char asked[1000];
    ::recv(connection, asked, sizeof asked, 0);
    ::send(connection, answer.data(), length, MSG_NOSIGNAL);
    ::close(connection);
    WaitForRequests(10);
    CHECK((request.Result() == WebResult::Success) == (length == answer.size()));
  }
  ::close(listener);
}
