#include "engine/graphics/window.h"
#include "engine/text/text.h"
#include "engine/ui/draw.h"
#include "tests/bench/bench.h"

using namespace Engine;

/// A full screen: 300 boxes and 1,000 letters.
struct FullScreen {
  DrawList list;
  TextLayout text;
  TextLook look;

  FullScreen() {
    Bench::OpenWindow();
    std::string letters;
    while (letters.size() < 1000) letters += "lorem ipsum ";
    text.Set(letters, TextStyle(), {1000, 1800});
    Fill();
  }
  ~FullScreen() { Window::Close(); }

  void Fill() {
    BoxLook box;
    box.radius = 12;
    box.border = 3;
    list.Clear();
    for (int i = 0; i < 300; ++i) list.Box({{float(i % 20) * 54, float(i / 20) * 60}, {50, 50}}, box);
    list.Text(Vec2(0), text, look);
  }
  void Draw() { list.Draw(Mat4(1), Window::Size()); }
};

BENCH(interface_fill_ms) {
  FullScreen screen;
  return Bench::MedianMs(200, [&] { screen.Fill(); });
}

// What the processor does for a frame in which nothing changed; the drawing itself goes on beside it.
BENCH(interface_draw_ms) {
  FullScreen screen;
  return Bench::MedianMs(200, [&] { screen.Draw(); });
}
