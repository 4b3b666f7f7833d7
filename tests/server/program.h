/// ./serve as a program of its own, which can be ended like any other.
#pragma once
#include <doctest/doctest.h>
#include <spawn.h>
#include <sys/wait.h>

#include "engine/files/files.h"
#include "server/backend.h"

namespace Server {

class RunningProgram {
public:
  explicit RunningProgram(std::string folder, std::string program = Files::Package() + "/../serve")
      : folder(std::move(folder)), program(std::move(program)) {
    Start();
  }
  ~RunningProgram() { End(SIGKILL); }

  /// On another port each time: the last one may have been taken meanwhile.
  void Start() {
    port = FreePort(folder + "-scout");
    const std::string number = std::to_string(port);
    const char* arguments[] = {program.c_str(), "--data", folder.c_str(), "--port", number.c_str(), nullptr};
    REQUIRE(posix_spawn(&process, program.c_str(), nullptr, nullptr, const_cast<char**>(arguments), environ) == 0);
  }
  /// Whether it ends by itself and without a complaint.
  bool End(int signal) {
    const pid_t ending = std::exchange(process, 0);
    int status = -1;
    return ending && ::kill(ending, signal) == 0 && ::waitpid(ending, &status, 0) == ending && status == 0;
  }
  std::string Address() const { return "127.0.0.1:" + std::to_string(port); }

private:
  /// One that a backend found free; not from those that the system gives to clients.
  static int FreePort(const std::string& folder) {
    Backend backend({folder, 0, 0, {}});
    backend.Start();
    return backend.SocketPort();
  }
  std::string folder, program;
  int port = 0;
  pid_t process = 0;
};

}  // namespace Server
