#include "engine/input/sight.h"
#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/hero_skin_chooser.h"
#include "game/home/home_ui.h"
#include "game/pvp/league/player_board.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// Out of a battle, from the closed curtain until it opens on a home that takes touches: of the processor. The waits
/// pass as fast as their frames can be run; the picture is so small that filling it costs nothing.
BENCH(home_enter_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("enter battle 90\nawait fight 90");
  TransitionFX::Instance()->StartFade();
  game.Do("pass 1.5\nframe-rate 20");
  GameEventManager::Instance()->isNeedFadeOut = true;
  const double begin = Bench::BusyMs();
  AddressableSceneManager::LoadNewScene(SceneName::MainMenuScene);
  if (!game.RunUntil([] { return HomeUI::Exists() && !TransitionFX::Instance()->isClosing; }, 30))
    throw std::runtime_error("nobody comes home");
  return Bench::BusyMs() - begin;
}

/// At rest, with every button that there is: simulation and interface, without the picture.
BENCH(home_frame_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  return Bench::MedianMs(600, [] {
    RunFrame();
    Canvases::All();
  });
}

/// From the tap on the tab of modes to cards that take touches, for the first time since the start.
BENCH(hub_open_ms) {
  Testbed game("--player challenger --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  const auto begin = std::chrono::steady_clock::now();
  HomeUI::Instance()->ClickGameMode();
  if (!game.RunUntil([] { return FindToTouch("GoldRush").has_value(); }, 10))
    throw std::runtime_error("the tab of modes doesn't open");
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// From the tap on a hero's card to the hero on the screen, for the first time since the start.
BENCH(hero_open_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8\ntap Heroes\npass 2");
  const auto begin = std::chrono::steady_clock::now();
  game.Do("tap Arthur");
  auto isThere = [] {
    const Node* pedestal = FindNode("HeroPedestal");
    return pedestal && pedestal->GetInChildren<HeroSkinChooser>();
  };
  if (!game.RunUntil(isThere, 10)) throw std::runtime_error("no hero comes");
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// A board of 100 players that a finger moves: a frame of simulation and interface, without the picture.
BENCH(board_scroll_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8\ntap Leaderboard");
  if (!game.RunUntil([] { return Find<PlayerBoard>() != nullptr; }, 10)) throw std::runtime_error("no board opens");
  std::vector<BoardEntry> players;
  for (int rank = 1; rank <= 100; ++rank)
    players.push_back({rank, 123456 / rank, 0, rank, 1 + rank % 20, "Islander " + std::to_string(rank)});
  PlayerBoard& board = *Find<PlayerBoard>();
  board.Show(std::move(players));
  float way = 0;
  return Bench::MedianMs(600, [&] {
    board.SetNormalizedPosition({0, 1 - (way += 1.0f / 800)});
    RunFrame();
    Canvases::All();
  });
}
