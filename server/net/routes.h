/// What the server answers: a table of routes, with a short function for each.
#pragma once
#include <map>

#include "engine/data/json.h"
#include "engine/format/date_time.h"
#include "engine/random/random.h"
#include "game/backend/http/refusals.h"
#include "game/backend/http/service_result.h"
#include "server/net/bounds.h"
#include "server/store/database.h"

namespace Server {

using namespace Qov;

struct Content;
class Allowances;
class Storage;

/// What every copy of the game knows and strangers don't. Without a value nobody gets in.
struct Keys {
  std::string apiKey;         // comes with every request
  std::string localToken;     // signs in players without an account elsewhere
  std::string socketKeyWord;  // comes with every live connection
  std::string adminKey;       // comes with the requests of content tools, in place of the game's
};

/// Whose word counts for who somebody is: for each provider whether it gave that token to that user. A check may take
/// as long as it has to; it holds up nobody else.
using Providers = std::map<std::string, std::function<bool(const std::string& id, const std::string& token)>>;
/// In place of Google and Facebook, on a machine of one's own. Anybody can make up what they confirm.
Providers StandIns();

/// Somebody asked for what is not allowed, or not there. They get the reason, and nothing has changed.
struct Refusal : std::runtime_error {
  explicit Refusal(ServiceError error, int status = 400)
      : runtime_error(error.message), error(std::move(error)), status(status) {}
  explicit Refusal(std::string why) : Refusal(ServiceError(std::move(why), ServiceError::Validation.code)) {}
  ServiceError error;
  int status;
};
/// A phone takes it for "later", and asks again.
inline Refusal TooOften() { return Refusal(ServiceError("Later", tooOften), tooOften); }

/// One request, while it is carried out.
struct Call {
  Database& data;
  const Keys& keys;
  const Content& content;
  const Storage& storage;
  RandomSource& random;
  Allowances& allowances;
  DateTime now;
  DateTime sure;        // the same, less what a wrong clock may have added: for what ends for everybody
  int64_t player = 0;   // who asks; 0 where nobody needs to be signed in
  int64_t session = 0;  // of theirs
  std::string part;     // what stands in the path in place of {}
  std::string id;       // the same when somebody asks again for lack of an answer; none where none was sent
  std::string address;  // from which it came
};

/// Already JSON, or any text where an answer is bare.
struct Json {
  std::string text;
};

/// Carries out a request whose body has been read, and gives the answer's data.
using Work = std::function<std::string(Call&)>;

struct Route {
  enum Access {
    Anyone,
    Player,
    Linking,  // a player, once somebody else has confirmed who they are: that may take long
    Once,     // a player, who gets the same answer when they ask again because it was lost
    Paid,     // the same for what may be asked for again and again: only its id tells that a request came before
    Tool,     // whoever knows the key of content tools
  };
  const char* method;
  const char* path;
  Access access;
  // Throws when the body isn't what the handler takes, or nobody confirms who it says it is.
  Work (*read)(std::string_view body, const Providers& providers);
  bool isBare = false;  // the answer comes without a wrapper
};
/// None when there is no such route. `part` is what stands for {}.
const Route* FindRoute(std::string_view method, std::string_view path, std::string& part);

// ---- from a plain function to a route

inline std::string AnswerOf(Json answer) { return std::move(answer.text); }
template <class T>
std::string AnswerOf(const T& answer) {
  return ToJson(answer);
}

template <auto handler, auto confirm = nullptr>
struct Handled;
template <class Answer, class Body, Answer (*handler)(Call&, const Body&), auto confirm>
struct Handled<handler, confirm> {
  static Work Read(std::string_view json, const Providers& providers) {
    Body body{};
    if constexpr (requires { Body::Read(Value()); })
      body = Body::Read(ReadBody(json));
    else
      FromValue(TypeOf<Body>(), &body, ReadBody(json));
    if constexpr (confirm != nullptr) confirm(providers, body);
    return [body = std::move(body)](Call& call) -> std::string {
      if constexpr (std::is_void_v<Answer>)
        return handler(call, body), "{}";
      else
        return AnswerOf(handler(call, body));
    };
  }
};
template <class Answer, Answer (*handler)(Call&)>
struct Handled<handler> {
  static Work Read(std::string_view, const Providers&) {
    return [](Call& call) -> std::string {
      if constexpr (std::is_void_v<Answer>)
        return handler(call), "{}";
      else
        return AnswerOf(handler(call));
    };
  }
};

}  // namespace Server
