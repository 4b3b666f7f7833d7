#include <unistd.h>

#include <filesystem>

#include "engine/files/files.h"
#include "game/backend/qov_app.h"
#include "tests/bench/bench.h"
#include "tests/data/big_profile.h"

using namespace Qov;

/// A player with 1,000 gears, whose files lie in a folder of their own.
class KeptPlayer {
public:
  KeptPlayer() {
    Files::SetPersistent("/tmp/profile_bench_" + std::to_string(getpid()));
    app.id = "1";
    app.profile = std::make_shared<VnUserProfile>(BigProfile());
    Save();
  }
  ~KeptPlayer() { std::filesystem::remove_all(Files::Persistent()); }
  void Save() {
    app.SaveLocalProfile();
    app.FinishSaves();
  }
  QovApp& app = QovApp::Instance();
};

BENCH(profile_save_ms) {
  KeptPlayer player;
  return Bench::MedianMs(100, [&] { player.Save(); });
}

BENCH(profile_read_ms) {
  KeptPlayer player;
  return Bench::MedianMs(100, [&] { player.app.LoadLocalProfile("1"); });
}
