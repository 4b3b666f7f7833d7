#include <sys/socket.h>

#include "engine/codecs/codecs.h"
#include "tests/server/test_backend.h"

using namespace Server;

namespace {

/// A connection that says whatever it likes.
class RawConnection {
public:
  explicit RawConnection(const Backend& backend) {
    const int port = std::stoi(backend.Address().substr(10));
    const sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}};
    REQUIRE(::connect(handle, reinterpret_cast<const sockaddr*>(&address), sizeof(address)) == 0);
  }
  ~RawConnection() { ::close(handle); }

  /// False once the other side has hung up.
  bool Say(const std::string& bytes) { return ::send(handle, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0; }

private:
  int handle = ::socket(AF_INET, SOCK_STREAM, 0);
};

}  // namespace

TEST_CASE("a request without an end is broken off") {
  constexpr size_t piece = 1 << 16, patience = 48 << 20;  // the system's buffers take some megabytes by themselves
  std::string headers;
  while (headers.size() < piece) headers += "More: " + std::string(1000, 'x') + "\r\n";
  struct {
    std::string start, again;
  } const cases[] = {
      {"GET /", std::string(piece, 'x')},
      {"GET / HTTP/1.1\r\n", headers},
      {"POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "10000\r\n" + std::string(piece, 'x') + "\r\n"},
      {"POST / HTTP/1.1\r\n\r\n", std::string(piece, 'x')},
  };
  TestBackend test;
  for (const auto& one : cases) {
    CAPTURE(one.start);
    RawConnection connection(test.backend);
    size_t said = 0;
    for (connection.Say(one.start); said < patience && connection.Say(one.again);) said += piece;
    CHECK(said < patience);
  }
}

TEST_CASE("nothing small becomes large: a packed body is refused, and forms and ranges are ignored") {
  TestBackend test;
  httplib::Client client("http://" + test.backend.Address());
  const std::string login = R"({"Provider":"local","CloudPlayerId":"device 1","CloudTokenId":"local token"})";
  auto packed = client.Post("/api/v1/game/auth/login", {{"ApiKey", "key of the game"}, {"Content-Encoding", "gzip"}},
                            Gzip(login), "application/json");
  CHECK((!packed || packed->status == 400));  // hanging up on what is unread may take the answer along
  auto form =
      client.Post("/api/v1/game/auth/login", {{"ApiKey", "key of the game"}}, login, "multipart/form-data; boundary=a");
  CHECK((form && form->status == 200));
  auto ranged = client.Get("/", {{"Range", "bytes=0-,0-,0-"}});
  CHECK(ranged->status == 200);
  CHECK(ranged->body == "Varnholt");
}

TEST_CASE("a failure of the backend is told as its own, and a client's mistake as the client's") {
  TestBackend test;
  httplib::Client client("http://" + test.backend.Address());
  CHECK(client.Delete("/")->status == 400);
  test.backend.SetFaults({.refused = 1});
  CHECK(client.Get("/")->status == 500);
}
