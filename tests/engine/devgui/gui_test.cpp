#include "engine/devgui/gui.h"

#include <doctest/doctest.h>

#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"

using namespace Engine;

/// One button, one toggle and one text field on a screen of 400 x 300.
struct GuiPage {
  int clicks = 0;
  bool on = false, hasReturned = false;
  std::string text = "a";
  bool isShown = true, takesFocus = false;

  GuiPage();
  ~GuiPage();

  void Frame(bool show = true, bool focus = false) {
    isShown = show, takesFocus = focus;
    RunFrame();
  }
  void Show() {
    if (!isShown) return;
    Gui::Box({{0, 0}, {400, 150}}, "Test");
    clicks += Gui::Button({{10, 40}, {100, 30}}, "Win");
    on = Gui::Toggle({{10, 80}, {100, 30}}, on, "Fast");
    hasReturned = Gui::TextField({{150, 40}, {200, 30}}, text, takesFocus);
  }
  void Tap(Vec2 place) {
    Fingers::Press(0, place);
    Frame();
    Fingers::Lift(0);
    Frame();
    Frame();
  }
};

static GuiPage* open = nullptr;
static const AtPhase showPage(Phase::Frame, [] {
  if (open) open->Show();
});

GuiPage::GuiPage() {
  AnyStatic::ResetAll();
  REQUIRE(Window::Open({"", {400, 300}, true}));
  open = this;
}
GuiPage::~GuiPage() {
  open = nullptr;
  Window::Close();
}

TEST_CASE("developer elements are touched from the top left") {
  GuiPage page;
  page.Frame(false);
  Color empty = Window::PixelAt({20, 10});
  page.Frame();
  CHECK(Window::PixelAt({20, 10}) != empty);
  page.Tap({50, 300 - 55});
  CHECK(page.clicks == 1);
  CHECK_FALSE(page.on);
  page.Tap({50, 300 - 95});
  CHECK(page.on);
  page.Tap({50, 55});
  CHECK(page.clicks == 1);
  page.Frame(false);
  CHECK(Window::PixelAt({20, 10}) == empty);
}

TEST_CASE("a text field takes what is typed and tells of Return") {
  GuiPage page;
  Keyboard::Type("x");
  page.Frame();
  CHECK(page.text == "a");
  page.Frame(true, true);
  Keyboard::Type("dđ");
  Keyboard::Press(Key::Backspace);
  Keyboard::Type("d 5");
  page.Frame();
  CHECK(page.text == "add 5");
  Keyboard::Press(Key::Return);
  page.Frame();
  CHECK(page.hasReturned);
  CHECK_FALSE(Typing::IsOn());
}
