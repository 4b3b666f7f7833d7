/// A phone, as the backend sees it.
#pragma once
#include "engine/net/httplib.h"

#include "server/backend.h"

namespace Server {

class Phone {
public:
  explicit Phone(const Backend& backend, std::string id = "")
      : Phone(backend.Address(), "key of the game", "local token") {
    if (!id.empty()) SignIn(std::move(id));
  }
  Phone(const std::string& address, std::string apiKey, std::string localToken)
      : client("http://" + address), apiKey(std::move(apiKey)), localToken(std::move(localToken)) {
    client.set_keep_alive(true);
    client.set_tcp_nodelay(true);
    client.set_read_timeout(60);  // seconds; a busy machine is no missing answer
  }

  std::string accessToken;
  std::string requestId;  // of all that follows; none from phones that don't number their uploads
  int status = 0;         // of the last answer; 0 when none came

  /// The whole answer; null when it is none.
  Value Ask(const std::string& method, const std::string& path, const std::string& body = "{}") {
    httplib::Headers headers{{"ApiKey", apiKey}};
    if (!accessToken.empty()) headers.emplace("Authorization", "Bearer " + accessToken);
    if (!requestId.empty()) headers.emplace("RequestId", requestId);
    auto answer =
        method == "GET" ? client.Get("/" + path, headers) : client.Post("/" + path, headers, body, "application/json");
    status = answer ? answer->status : 0;
    return answer && !answer->body.empty() ? ParseJson(answer->body) : Value();
  }
  /// Its data; null when refused.
  Value Post(const std::string& path, const Value& body = Value::Table()) {
    return Ask("POST", path, WriteJson(body))["Data"];
  }
  Value Get(const std::string& path) { return Ask("GET", path)["Data"]; }
  /// Without taking the player over from another phone, as the whole answer at a sign-in does.
  Value Profile() { return Get("api/v1/game/profile/all"); }

  Value SignIn(std::string id) {
    Value login = Post(
        "api/v1/game/auth/login",
        Value::Table{{"Provider", "local"}, {"CloudPlayerId", id}, {"CloudTokenId", localToken}, {"KnownPlayer", 0}});
    accessToken = login["AccessToken"].Text();
    return login;
  }

private:
  httplib::Client client;
  std::string apiKey, localToken;
};

}  // namespace Server
