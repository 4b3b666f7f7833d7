/*
 * Closes windows through PopIn, repeatedly or with a reopening in between, and checks activity and
 * scale once time has passed.
 */
#include "engine/ui/pop_in.h"

#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("a window leaves with its first close, however often that is asked for") {
  TestLoop loop;
  Node* window = NewNode("window");
  window->Add<PopIn>();
  loop.Pass(0.5f);
  // Five closes take 0.25 seconds in all; if each began the leaving anew, the window might still
  // be active afterwards.
  for (int i = 0; i < 5; ++i) {
    PopIn::Hide(*window);
    loop.Pass(0.05f);
  }
  CHECK(!window->IsActive());
  window->SetActive(true);
  loop.Pass(0.5f);
  CHECK(window->IsActive());
  CHECK(window->LocalScale() == Vec3(1));
}

TEST_CASE("a window that is opened while it leaves is back") {
  TestLoop loop;
  Node* window = NewNode("window");
  window->Add<PopIn>();
  loop.Pass(0.5f);
  for (float since : {0.0f, 0.05f}) {
    PopIn::Hide(*window);
    loop.Pass(since);
    window->SetActive(true);
    loop.Pass(0.5f);
    CHECK(window->IsActive());
    CHECK(window->LocalScale() == Vec3(1));
  }
}
