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
  LocalBackend() = default;
  /// One that no other game meets, with its accounts in this folder; 0 takes a free port.
  explicit LocalBackend(std::string folder, int port = 0) : folder(std::move(folder)), port(port) {}
  ~LocalBackend();
  /// Once files and settings can be read. A game that begins anew finds the same one again.
  void Open(const Engine::AppOptions& options);
  /// None while another program runs it.
  static Backend* Running();

private:
  /// Beside the game: at once, or when the one that has the ports has ended.
  void Start(bool hasPorts);

  std::string folder = Engine::Files::Persistent() + "-backend";  // outside what a player may reset
  int port = 9095;                                                // of the one that games share
  std::atomic<bool> isLeaving = false;
  std::thread starter;
};

}  // namespace Server
