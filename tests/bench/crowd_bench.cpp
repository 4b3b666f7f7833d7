#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/scenes/scenes.h"
#include "tests/bench/bench.h"
#include "tests/engine/graphics/target_memory.h"

using namespace Engine;

/// The island of the example scene, with as many fighters, after two seconds of battle.
static void MeetOnIsland(int count) {
  Time::SetFixedFrame(1 / 60.0f);
  SceneLoad load = LoadScene("crowd_" + std::to_string(count));
  while (!load.IsDone()) RunFrame();
  for (int i = 0; i < 120; ++i) RunFrame();
}

// Without a window nothing is drawn: what is left is the simulation.
BENCH(crowd_300_ms) {
  MeetOnIsland(300);
  return Bench::MedianMs(1200, &RunFrame);
}
BENCH(crowd_300_worst_ms) {
  MeetOnIsland(300);
  return Bench::WorstMs(1200, &RunFrame);
}
BENCH(crowd_1000_ms) {
  MeetOnIsland(1000);
  return Bench::MedianMs(600, &RunFrame);
}

/// Of a frame of battle, once everything has been used before.
BENCH(crowd_300_allocations) {
  MeetOnIsland(300);
  for (int i = 0; i < 3000; ++i) RunFrame();
  long before = Bench::Allocations();
  for (int i = 0; i < 1000; ++i) RunFrame();
  return double(Bench::Allocations() - before) / 1000;
}

/// The whole frame: simulation, figures and shadows, by the software renderer.
BENCH(draw_540_ms) {
  Bench::OpenWindow();
  SetQuality(Quality::Low());
  MeetOnIsland(300);
  return Bench::MedianMs(60, &RunFrame);
}

/// The most that the graphics processor is asked for at full quality.
BENCH(triangles_300) {
  Window::Open({"", {54, 96}, true});  // as many as in any size
  SetQuality(Quality());
  MeetOnIsland(300);
  return Bench::MostTriangles(600, &RunFrame);
}

/// Of the graphics processor, for everything that a battle is drawn into at full quality.
BENCH(target_memory_mb) {
  Window::Open({"", {1080, 1920}, true});
  Window::SetWatched(false);
  MeetOnIsland(300);
  SetQuality(Quality());
  Window::SetWatched(true);
  RunFrame();
  return double(TargetMemory()) / 1e6;
}
