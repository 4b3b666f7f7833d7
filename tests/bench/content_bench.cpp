/*
 * Measures how long it takes to bake a made-up set of content, and to load its scene from the
 * baked pack. The constructor writes the sources into a temporary folder, Bake turns them into a
 * pack beside them, and Open bakes and then opens that pack. Loading needs Open first; baking
 * alone does without it.
 */
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/asset.h"
#include "engine/loop/loop.h"
#include "engine/scenes/scenes.h"
#include "tests/bench/bench.h"
#include "tools/content/baker.h"

using namespace Engine;

/// Content as the game has it: many templates that extend each other, and a scene of 500 objects.
class Content500 {
public:
  Content500() {
    Write("units/monster",
          "tag: Enemy\nlayer: Enemy\ncomponents:\n  - CapsuleCollider: { radius: 0.4, height: 1.6 }\n"
          "children:\n  - name: Sense\n    layer: Sense\n    components:\n"
          "      - SphereCollider: { radius: 4, trigger: true }\n  - name: Bar\n    place: [0, 2, 0]\n"
          "parameters: { height: CapsuleCollider.height }\n");
    std::string scene = "objects:\n";
    for (int i = 0; i < 500; ++i) {
      // Sets the monsters out in a grid of 25 by 20: number 0 stands at 0, 0, 0 and number 499 at
      // 24, 0, 19.
      std::string name = "monster_" + std::to_string(i),
                  place = std::to_string(i % 25) + ", 0, " + std::to_string(i / 25);
      Write("units/" + name, "extends: units/monster\nheight: 1.8\ncomponents:\n  - AudioSource: { volume: 0.5 }\n");
      scene += "  - extends: units/" + name + "\n    place: [" + place + "]\n    turn: [0, 90, 0]\n";
    }
    Write("scenes/meadow", scene);
  }
  ~Content500() {
    // The pack lies in the folder that is removed next, so the game lets go of it first.
    Pack::OpenGame("");
    std::filesystem::remove_all(folder);
  }
  void Bake() {
    // Bake returns a list of problems; the first one ends the benchmark, and an empty list passes
    // through.
    for (const std::string& problem : Content::Bake({{folder + "/content"}, folder + "/media", folder + "/pack"}))
      throw std::runtime_error(problem);
    UseLooseFiles("");
  }
  void Open() {
    Bake();
    Pack::OpenGame(folder + "/pack");
  }

private:
  void Write(const std::string& path, const std::string& text) {
    std::string file = folder + "/content/" + path + ".yaml";
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    std::ofstream(file) << text;
  }
  // The process id keeps two runs at the same time from writing into, or removing, each other's
  // folder.
  std::string folder = "/tmp/content_bench_" + std::to_string(getpid());
};

BENCH(bake_content_ms) {
  Content500 content;
  return Bench::MedianMs(5, [&] { content.Bake(); });
}

/// From the pack to woken objects, with the old scene closed: 500 objects with two children each.
BENCH(load_scene_500_ms) {
  Content500 content;
  content.Open();
  Time::SetFixedFrame(Time::step);
  return Bench::MedianMs(30, [] {
    SceneLoad load = LoadScene("meadow");
    while (!load.IsDone()) RunFrame();
  });
}
