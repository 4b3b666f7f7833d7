/// What the server answers: a table of routes, with a short function for each.
#pragma once
#include "engine/data/json.h"
#include "engine/format/date_time.h"
#include "server/database.h"

namespace Server {

using namespace Engine;

struct Keys;
struct Content;

/// Somebody asked for what is not allowed, or not there. They get the reason, and nothing has changed.
struct Refusal {
  std::string message;
  int code = 0;
  int status = 400;
};

/// One request, while it is carried out.
struct Call {
  Database& data;
  const Keys& keys;
  const Content& content;
  DateTime now;
  int64_t player = 0;   // who asks; 0 where nobody needs to be signed in
  int64_t session = 0;  // of theirs
  std::string part;     // what stands in the path in place of {}
};

/// Already JSON.
struct Json {
  std::string text;
};

/// Carries out a request whose body has been read, and gives the answer's data.
using Work = std::function<std::string(Call&)>;

struct Route {
  enum Access { Anyone, Player };
  const char* method;
  const char* path;
  Access access;
  Work (*read)(std::string_view body);  // throws when the body isn't what the handler takes
};
/// None when there is no such route. `part` is what stands for {}.
const Route* FindRoute(std::string_view method, std::string_view path, std::string& part);

// ---- from a plain function to a route

inline std::string AnswerOf(Json answer) { return std::move(answer.text); }
template <class T>
std::string AnswerOf(const T& answer) {
  return ToJson(answer);
}

template <auto handler>
struct Handled;
template <class Answer, class Body, Answer (*handler)(Call&, const Body&)>
struct Handled<handler> {
  static Work Read(std::string_view json) {
    return [body = FromJson<Body>(json.empty() ? "{}" : json)](Call& call) -> std::string {
      if constexpr (std::is_void_v<Answer>)
        return handler(call, body), "{}";
      else
        return AnswerOf(handler(call, body));
    };
  }
};
template <class Answer, Answer (*handler)(Call&)>
struct Handled<handler> {
  static Work Read(std::string_view) {
    return [](Call& call) -> std::string {
      if constexpr (std::is_void_v<Answer>)
        return handler(call), "{}";
      else
        return AnswerOf(handler(call));
    };
  }
};

}  // namespace Server
