#pragma once
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/format/date_time.h"

namespace httplib {
class Server;
}

namespace Server {

struct Request {
  std::string method, path, body, apiKey, token;
  std::string id;       // the same when a phone asks again for lack of an answer
  std::string address;  // of the household from which it came
};
struct Reply {
  int status = 200;
  std::string body;
  std::string type = "application/json";
  Engine::DateTime time = Engine::DateTime::UtcNow();
};

/// What a network does to a phone, each with its own probability.
struct Faults {
  double dropped = 0;  // the connection breaks before the request is read
  double lost = 0;     // the request is carried out, and nobody hears of it
  double belated = 0;  // nobody hears of it, and it is carried out only after some later ones
  double cut = 0;      // the answer breaks off
  double refused = 0;  // 500, and nothing is done
  double late = 0;     // the answer takes `delay`
  int delay = 500;     // milliseconds
  uint32_t seed = 1;
  bool operator==(const Faults&) const = default;
};

/// Takes requests on a port, each connection in a thread of its own.
class Http {
public:
  /// Of a request that is not welcome, only the head is read before it is answered.
  Http(std::function<Reply(const Request&)> answer, std::function<bool(const Request&)> isWelcome);
  ~Http();

  /// False when somebody has that port. Whoever calls waits until it is open.
  bool Bind(const std::string& address, int port);
  void Open();
  /// Every connection, also those still to come.
  void BreakOff();
  void Close();
  void SetFaults(const Faults& faults);
  /// Whatever is belated arrives now.
  void DeliverBelated();

private:
  class Listener;
  std::unique_ptr<Listener> listener;
  std::thread thread;
};

}  // namespace Server
