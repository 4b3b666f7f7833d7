#include <unistd.h>

#include <filesystem>

#include "engine/files/files.h"
#include "engine/loop/loop.h"
#include "game/backend/qov_app.h"
#include "tests/bench/bench.h"
#include "tests/data/profile/big_profile.h"

using namespace Qov;

/// A player with 1,000 gears, whose files lie in a folder of their own.
class KeptPlayer {
public:
  KeptPlayer() {
    Files::SetPersistent("/tmp/profile_bench_" + std::to_string(getpid()));
    Time::SetFixedFrame(0.3f);
    app.id = "1";
    app.profile = std::make_shared<VnUserProfile>(BigProfile());
    app.SaveLocalProfile();
    app.FinishSaves();
  }
  ~KeptPlayer() { std::filesystem::remove_all(Files::Persistent()); }
  QovApp& app = QovApp::Instance();
};

/// How long the game stands still: the frames in which a changed profile is saved.
BENCH(profile_save_ms) {
  KeptPlayer player;
  auto save = [&] {
    player.app.SaveLocalProfile();
    for (int i = 0; i < 5; ++i) RunFrame();
  };
  return Bench::MedianMs(100, save, Files::FinishBackground);
}

/// Until it would survive a power cut.
BENCH(profile_on_disk_ms) {
  KeptPlayer player;
  return Bench::MedianMs(100, [&] {
    player.app.SaveLocalProfile();
    player.app.FinishSaves();
  });
}

BENCH(profile_read_ms) {
  KeptPlayer player;
  return Bench::MedianMs(100, [&] { player.app.LoadLocalProfile("1"); });
}
