#pragma once
#include <thread>

#include "engine/app/options.h"
#include "engine/files/files.h"

namespace Server {

class Backend;

/// Sees to it that the game finds a backend: the one that it was told of, else that of this machine. Whichever game
/// starts first runs it for all of them; when that one ends, another takes over.
class LocalBackend {
public:
  LocalBackend();
  ~LocalBackend();
  /// Once files and settings can be read.
  void Open(const Engine::AppOptions& options);

private:
  void TakeOver();

  std::string folder = Engine::Files::Persistent() + "-backend";  // outside what a player may reset
  bool isKept = true;
  std::unique_ptr<Backend> backend;
  std::atomic<bool> isLeaving = false;
  std::thread successor;
};

}  // namespace Server
