/*
 * Drives the developer interface through whole frames in a hidden way: a GuiPage opens a window
 * and makes itself the open page, and a function registered for Phase::Frame shows that page
 * whenever RunFrame comes by. Touches and keys are put in before a frame, and the page's fields
 * tell afterwards what the elements answered.
 */
#include "engine/devgui/gui.h"

#include <doctest/doctest.h>

#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/ui/controls/input_field.h"

using namespace Engine;

constexpr Int2 screen{270, 480};  // a quarter of the units that the interface counts in

/// One button, one toggle and one text field.
struct GuiPage {
  int clicks = 0;
  bool on = false, hasReturned = false;
  std::string text = "a";
  bool isShown = true, takesFocus = false;

  GuiPage();
  ~GuiPage();

  // Both settings hold for this frame only; the next call sets them anew, by default to a shown
  // page that doesn't ask for focus.
  void Frame(bool show = true, bool focus = false) {
    isShown = show, takesFocus = focus;
    RunFrame();
  }
  void Show() {
    if (!isShown) return;
    Gui::Box({{0, 0}, {1080, 600}}, "Test");
    clicks += Gui::Button({{40, 160}, {400, 120}}, "Win");
    on = Gui::Toggle({{40, 320}, {400, 40}}, on, "Fast");
    hasReturned = Gui::TextField({{600, 160}, {400, 120}}, text, takesFocus);
  }
  // Takes interface units counted from the top, while fingers count pixels from the bottom: {200,
  // 220} becomes pixel {50, 425}. Pressing and lifting get a frame each, so that both are seen.
  void Tap(Vec2 place) {
    Fingers::Press(0, {place.x / 4, float(screen.y) - place.y / 4});
    Frame();
    Fingers::Lift(0);
    Frame();
    Frame();
  }
};

// The function below stays registered for the whole program, so it needs a way to know whether a
// page lives.
static GuiPage* open = nullptr;
static const AtPhase showPage(Phase::Frame, [] {
  if (open) open->Show();
});

// Resets first, so that nothing from an earlier test remains. The pointer is set last: if REQUIRE
// throws, the destructor doesn't run, and the pointer would be left to a page that is gone.
GuiPage::GuiPage() {
  AnyStatic::ResetAll();
  REQUIRE(Window::Open({"", screen, true}));
  open = this;
}
GuiPage::~GuiPage() {
  open = nullptr;
  Window::Close();
}

TEST_CASE("developer elements are touched where they show, or just beside") {
  GuiPage page;
  page.Frame(false);
  Color empty = Window::PixelAt({20, 10});
  page.Frame();
  CHECK(Window::PixelAt({20, 10}) != empty);
  page.Tap({200, 220});
  CHECK(page.clicks == 1);
  CHECK_FALSE(page.on);
  // The toggle ends at 360, so this is 20 units below it and still counts.
  page.Tap({200, 380});
  CHECK(page.on);
  // Now 100 units below the toggle, which is too far. 1700 is 220 mirrored in the height of 1920,
  // so a mix-up of top and bottom would press the button.
  page.Tap({200, 460});
  page.Tap({200, 1700});
  CHECK(page.clicks == 1);
  CHECK(page.on);
  page.Frame(false);
  CHECK(Window::PixelAt({20, 10}) == empty);
}

TEST_CASE("a text field takes what is typed and tells of Return") {
  GuiPage page;
  Keyboard::Type("x");
  page.Frame();
  // Typed before the field had focus, so the letter is lost and not kept for later.
  CHECK(page.text == "a");
  page.Frame(true, true);
  Keyboard::Type("dđ");
  // Removes the whole đ, though it takes two bytes in UTF-8. What remains is "a", "d" and then "d
  // 5".
  Keyboard::Press(Key::Backspace);
  Keyboard::Type("d 5");
  page.Frame();
  CHECK(page.text == "add 5");
  Keyboard::Press(Key::Return);
  page.Frame();
  CHECK(page.hasReturned);
  CHECK_FALSE(Typing::IsOn());
}

TEST_CASE("letters go to the developer's field alone, whatever is tapped in the game below") {
  GuiPage page;
  InputField& below = *NewNode("Name")->Add<InputField>();
  page.Frame(true, true);
  // The game's field takes the focus between two frames; the next frame, in which the developer's
  // field asks for it again, has to win it back.
  below.Focus();
  page.Frame(true, true);
  Keyboard::Type("b");
  page.Frame(true, true);
  CHECK(page.text == "ab");
  CHECK(below.Text() == "");
  CHECK_FALSE(below.IsFocused());
  page.Frame(false);
  // A frame without the field is enough to end typing.
  CHECK_FALSE(Typing::IsOn());
}

TEST_CASE("a game that ended in the middle of a frame doesn't stop the next one") {
  GuiPage page;
  // Shown outside a frame and then reset, so that the elements begin something that no frame
  // finishes.
  page.Show();
  AnyStatic::ResetAll();
  page.Frame();
  page.Frame();
  page.Tap({200, 220});
  CHECK(page.clicks == 1);
}
