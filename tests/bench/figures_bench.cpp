/*
 * Times the animation step for 1000 figures, and for 300 the same step plus gathering what is to
 * be drawn. The crowd is built before the timer starts, so only the repeated step counts.
 */
#include "engine/figures/figure.h"
#include "engine/graphics/painters/batches.h"
#include "engine/scenes/scenes.h"
#include "tests/bench/bench.h"

using namespace Engine;

/// A square of soldiers, all running.
static std::vector<Figure*> Crowd(int count) {
  static constexpr const char* kinds[] = {"monsters/slimes/slime", "monsters/bones/bone_soldier", "heroes/arthur"};
  std::vector<Figure*> crowd;
  for (int i = 0; i < count; ++i) {
    Node* node = NewNode("Unit");
    // Rows of 25, one unit apart: unit 299 stands at x 24, z 11. 300 units therefore surround (12,
    // 6), where the eye of figures_300_ms looks down.
    node->SetPosition({float(i % 25), 0, float(i / 25)});
    crowd.push_back(node->Add<Figure>());
    crowd.back()->SetModel(&GetAsset<FigureModel>(kinds[i % 3]));
    crowd.back()->Play("Run");
  }
  return crowd;
}

BENCH(clips_1000_ms) {
  Crowd(1000);
  return Bench::MedianMs(300, [] { Playback::MoveAll(1 / 60.0f, 1 / 60.0f); });
}

/// What the processor does to show 300 units, all of them in the picture.
BENCH(figures_300_ms) {
  Crowd(300);
  View view;
  view.isFlat = true;
  view.halfHeight = 40;
  view.eye = {12, 50, 6};
  view.turn = FromDegrees({90, 0, 0});
  view.Update();
  CameraShot shot{view};
  onlookers.shots = {&shot, 1};
  return Bench::MedianMs(300, [] {
    Playback::MoveAll(1 / 60.0f, 1 / 60.0f);
    static Parts parts;
    parts.Clear();
    Figure::ShowAll(parts);
  });
}
