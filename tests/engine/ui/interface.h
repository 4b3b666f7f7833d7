/// A canvas of 1080 x 1920 pixels, and a finger.
#pragma once
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/ui/canvas.h"
#include "engine/ui/panel.h"
#include "tests/engine/test_loop.h"

namespace Engine {

inline const Color red(1, 0, 0), green(0, 1, 0), blue(0, 0, 1);

class TestInterface : public TestLoop {
public:
  TestInterface() {
    Window::Resize({1080, 1920});
    canvas = AddCanvas();
  }

  // An empty order is handed on as it is, which leaves the canvas without one.
  Node* AddCanvas(std::optional<int> order = {}, Node* parent = nullptr) {
    Node* node = NewNode("Canvas", parent);
    node->Add<Rectangle>();
    node->Add<Canvas>()->SetOrder(order);
    return node;
  }
  /// In the middle of its parent, and moved by `offset`.
  template <class T = Panel>
  T& Add(std::string name, Vec2 size, Vec2 offset = Vec2(0), Node* parent = nullptr) {
    // No parent means the canvas, so this can't make an element that stands alone.
    Node* node = NewNode(std::move(name), parent ? parent : canvas);
    auto* area = node->Add<Rectangle>();
    area->SetSize(size);
    area->SetAnchoredPosition(offset);
    // Any other component gets a Panel beside it; when T is Panel itself, this would add a second
    // one.
    if (!std::is_same_v<T, Panel>) node->Add<Panel>();
    return *node->Add<T>();
  }

  static Vec2 MiddleOf(const Component& element) { return element.Get<Rectangle>()->WorldPoint(Vec2(0.5f)); }
  void Tap(Vec2 pixel) {
    // A frame runs between press and lift, so the touch is seen held before it ends.
    Fingers::Press(0, pixel);
    Frame();
    Fingers::Lift(0);
    Frame();
  }
  /// In steps, and rests before it lifts.
  void Drag(Vec2 from, Vec2 way, bool lift = true) {
    Fingers::Press(0, from);
    Frame();
    for (int i = 1; i <= 10; ++i) {
      Fingers::Move(0, from + way * float(i) / 10.0f);
      Frame();
    }
    Frame(10);
    // With `lift` false finger 0 stays down, and the caller has to lift it.
    if (lift) Fingers::Lift(0), Frame();
  }

  Node* canvas;
};

}  // namespace Engine
