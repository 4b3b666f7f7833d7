/*
 * Measures what a long list in the interface costs per frame when it stands still, when it scrolls
 * and when one text changes, and how often scrolling asks for memory. Each benchmark builds its
 * own list, whose constructor already runs a frame, so the first layout isn't counted.
 */
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "tests/bench/bench.h"

using namespace Engine;

/// A column of 250 panels with a text on each.
struct LongList {
  Node* canvas = NewNode("Canvas");
  Ref<Rectangle> content;
  std::vector<Label*> labels;

  LongList() {
    Window::Resize({1080, 1920});
    canvas->Add<Rectangle>();
    canvas->Add<Canvas>();
    content = NewNode("Content", canvas)->Add<Rectangle>();
    content->node->Add<Column>();
    for (int i = 0; i < 250; ++i) {
      Node* line = NewNode("Line", content->node);
      line->Add<Rectangle>()->SetSize({800, 100});
      line->Add<Panel>();
      Node* text = NewNode("Text", line);
      text->Add<Rectangle>()->SetAnchors({Vec2(0), Vec2(1)});
      labels.push_back(text->Add<Label>());
      labels.back()->SetText("Line " + std::to_string(i));
    }
    Frame();
  }
  // The lines hang below the canvas and go with it, so the next benchmark doesn't pay for this
  // list.
  ~LongList() { DestroyNow(canvas); }
  static void Frame() {
    RunFrame();
    Canvases::All();
  }
  void Scroll() {
    content->SetAnchoredPosition(content->AnchoredPosition() + Vec2(0, 3));
    Frame();
  }
};

BENCH(interface_still_ms) {
  LongList list;
  return Bench::MedianMs(200, [&] { list.Frame(); });
}

BENCH(interface_scroll_ms) {
  LongList list;
  return Bench::MedianMs(200, [&] { list.Scroll(); });
}

/// Of a frame that fills its canvas anew.
BENCH(interface_allocations) {
  LongList list;
  // These first scrolls let buffers grow to their size, so the count below holds what a frame asks
  // for again and again.
  for (int i = 0; i < 100; ++i) list.Scroll();
  long before = Bench::Allocations();
  for (int i = 0; i < 100; ++i) list.Scroll();
  return double(Bench::Allocations() - before) / 100;
}

// One text among them changes, and with it its own size and that of its line.
BENCH(interface_change_ms) {
  LongList list;
  int number = 0;
  return Bench::MedianMs(200, [&] {
    // The number rises with every call, warm-up included, so no call sets the text that is already
    // there.
    list.labels[100]->SetText(std::to_string(++number));
    list.Frame();
  });
}
