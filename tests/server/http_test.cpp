#include <sys/socket.h>

#include <deque>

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
  /// All that comes until it hangs up, or is silent for so many seconds.
  std::string Hear(int patience) {
    const timeval limit{patience, 0};
    ::setsockopt(handle, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof(limit));
    std::string heard;
    char bytes[4096];
    for (ssize_t size; (size = ::recv(handle, bytes, sizeof(bytes), 0)) > 0;) heard.append(bytes, size_t(size));
    return heard;
  }
  /// Whether a request on it is still answered.
  bool IsAnswered() {
    Say("GET / HTTP/1.1\r\n\r\n");
    char bytes[4096];
    return ::recv(handle, bytes, sizeof(bytes), 0) > 0;
  }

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

TEST_CASE("a proxy finds out whether anybody is there, in each of the usual ways") {
  TestBackend test;
  for (const char* line : {"OPTIONS / HTTP/1.0", "OPTIONS * HTTP/1.1", "HEAD / HTTP/1.0", "GET / HTTP/1.0"}) {
    CAPTURE(line);
    RawConnection connection(test.backend);
    connection.Say(line + std::string("\r\n\r\n"));
    CHECK(connection.Hear(1).find(" 200 ") == 8);
  }
}

/// Else whatever stands in front of the server and goes by the other one takes the rest for a request of somebody else.
TEST_CASE("where a request ends is told once, or it is refused with all that follows") {
  TestBackend test;
  const std::string next = "GET / HTTP/1.1\r\n\r\n", size = "Content-Length: " + std::to_string(next.size()) + "\r\n";
  const std::string heads[] = {
      "POST / HTTP/1.1\r\nContent-Length: 0\r\n" + size,
      "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n" + size,
      "POST / HTTP/1.1\r\nContent-Length: 0, 5\r\n",
      "GET / HTTP/1.1\r\n" + size,
      "POST / HTTP/1.1\r\nApiKey: key of the game\r\nTransfer-Encoding: chunked\r\n",
      "POST / HTTP/1.1\r\nApiKey: key of the game\r\nTransfer-Encoding: chunked\r\n\r\n2\r\n{}more\r\n",
      "POST /api/v1/game/auth/login HTTP/1.1\r\nApiKey: key of the game\r\nTransfer-Encoding: chunked\r\n\r\n"
      "4c\r\n"
      R"({"Provider":"local","CloudPlayerId":"device 1","CloudTokenId":"local token"})"
      "\r\n0\r\nMore: x\r\n"};
  for (const std::string& head : heads) {
    CAPTURE(head);
    RawConnection connection(test.backend);
    connection.Say(head + "\r\n" + next + next);
    const std::string heard = connection.Hear(10);
    CHECK(heard.find("Varnholt") == heard.npos);
    CHECK((heard.empty() || heard.starts_with("HTTP/1.1 400")));  // hanging up on what is unread may take it along
  }
}

/// Each could have 8 MB read and kept meanwhile.
TEST_CASE("a stranger is refused before the rest of the request has come, and whoever is known is heard out") {
  TestBackend test;
  const std::string head = "POST /api/v1/game/auth/login HTTP/1.1\r\nContent-Length: 5000000\r\nApiKey: ";
  RawConnection stranger(test.backend), player(test.backend);
  stranger.Say(head + "guessed\r\n\r\n");
  const std::string heard = stranger.Hear(3);
  CHECK(heard.starts_with("HTTP/1.1 403"));
  CHECK(heard.find("Connection: close") != heard.npos);  // or a proxy would send the next request after it
  player.Say(head + "key of the game\r\n\r\n");
  CHECK(player.Hear(10).empty());  // nor is a network that fails meanwhile a refusal: the phone would give up
}

/// Who is known could have hundreds of bodies kept at once, of 8 MB each.
TEST_CASE("there is room for a few very large bodies at a time, and always for what players send") {
  TestBackend test;
  const std::string head = "POST /api/v1/game/auth/login HTTP/1.1\r\nApiKey: key of the game\r\nContent-Length: ";
  std::deque<RawConnection> connections;
  for (int i = 0; i < 50; ++i) connections.emplace_back(test.backend).Say(head + "8000000\r\n\r\n");
  CHECK(std::any_of(connections.rbegin(), connections.rend(),  // they are read in no order
                    [](RawConnection& one) { return one.Hear(1).starts_with("HTTP/1.1 503"); }));
  Phone phone(test.backend);
  phone.SignIn("device 1");
  auto upload = [&](size_t size) {
    phone.Ask("POST", "api/v1/game/profile/sync", std::string(size, ' ') + "{}");
    return phone.status == 200;
  };
  CHECK(upload(500'000));
  connections.clear();
  CHECK(ComesTrue([&] { return upload(1'000'000); }));
}

TEST_CASE("when there are too many connections, the one that is idle for longest has to go") {
  AllowManyFiles();
  TestBackend test;
  constexpr size_t most = 800;
  std::deque<RawConnection> connections;
  while (connections.size() < most) REQUIRE(connections.emplace_back(test.backend).IsAnswered());
  CHECK(connections[0].IsAnswered());
  RawConnection another(test.backend);
  CHECK(another.IsAnswered());
  CHECK(connections[0].IsAnswered());
  CHECK(!connections[1].IsAnswered());
  CHECK(connections[2].IsAnswered());
}

TEST_CASE("the id of a request gets its answer again, and that of no other") {
  TestBackend test;
  Phone phone(test.backend);
  phone.SignIn("device 1");
  httplib::Client client("http://" + test.backend.Address());
  const httplib::Headers headers{
      {"ApiKey", "key of the game"}, {"Authorization", "Bearer " + phone.accessToken}, {"RequestId", "one"}};
  auto post = [&](const char* path, const char* body) { return client.Post(path, headers, body, "")->body; };
  const std::string gears = post("/api/v1/shop/gear", R"({"GearIds":[11]})");
  const std::string box = post("/api/v2/shop/gacha/consume", R"({"GachaBoxId":1,"Amount":1})");
  CHECK(box.find("OpenCount") != box.npos);
  CHECK(post("/api/v1/shop/gear", R"({"GearIds":[11]})") == gears);

  // Stores from before knew the id alone: what they have answered isn't bought again.
  test.backend.ActAs(0, [](Call& call) {
    call.data.Do("UPDATE answers SET request = ? WHERE answer LIKE '%OpenCount%'", ToHex(Sha256("one")));
  });
  CHECK(post("/api/v2/shop/gacha/consume", R"({"GachaBoxId":1,"Amount":1})") == box);
}

TEST_CASE("the backend is heard where it is told to listen, and nowhere else") {
  TestLoop loop;
  DataFolder folder;
  Settings settings{Files::Persistent() + "/backend", 0, 0, {"key of the game", "local token", "word of the game"}};
  settings.address = "127.0.0.2";
  Backend backend(settings);
  backend.Start();
  std::string origin;
  backend.SetTamperer([&](const Request& request, Reply&) { origin = request.address; });
  CHECK(httplib::Client("http://" + backend.Address()).Get("/", {{"X-Forwarded-For", "203.0.113.7"}}));
  CHECK(origin == "203.0.113.7");  // a proxy on this machine reaches it from another of its addresses
  CHECK(!httplib::Client("http://127.0.0.1" + backend.Address().substr(9)).Get("/"));
}
