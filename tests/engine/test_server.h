/// A web server for a test, on a free port of this machine, and a loop that follows the wall clock.
#pragma once
#include "engine/net/httplib.h"

#include <thread>

#include "tests/engine/test_loop.h"

namespace Engine {

struct TestServer : TestLoop {
  httplib::Server server;
  std::thread thread;
  std::string root;

  TestServer() {
    Time::SetFixedFrame(0);
    server.set_keep_alive_max_count(1);  // else it waits for idle connections when it stops
    root = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();  // one that stops before it runs would run for ever
  }
  ~TestServer() override { Stop(); }
  /// For whoever answers with members of a derived class: they go first.
  void Stop() {
    if (!thread.joinable()) return;
    while (!server.is_running()) std::this_thread::yield();  // one that has not begun can't be stopped
    server.stop();
    thread.join();
  }
  void Run(const Task<>& task) {
    while (!task.IsDone()) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
};

}  // namespace Engine
