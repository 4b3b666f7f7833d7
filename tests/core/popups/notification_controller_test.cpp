/*
 * Checks the message box on its real asset: its texts and buttons, the order in which boxes
 * replace each other and return, and its toasts. A box is set up by a chain of calls that begins
 * with Initialize and takes effect with Show. A box that replaces an unanswered one sends it to
 * wait, and it returns when the newer one is done. Actions carry an owner node, and the tests
 * destroy that owner, tap quickly or let time run out to see that no answer reaches the wrong box.
 */
#include "game/core/popups/notification_controller.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/data/saves/core_data.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

/// The real message box.
struct BoxTest : TestInterface {
  BoxTest() : box(*Copy(GetAsset<Node>("core/message_box"))->Get<NotificationController>()) { Frame(); }

  static bool Shows(const char* name) { return FindNode(name) != nullptr; }
  // The node has to be showing, as the result of FindNode is used without a check.
  static std::string TextOf(const char* name) { return FindNode(name)->GetInChildren<Label>()->Text(); }
  // The wait lets the old box leave and the next one settle, so that the following tap counts.
  void Click(const char* name) {
    FindNode(name)->Get<Button>()->Click();
    Pass(0.4f);
  }
  // This only prepares the box. The caller can add to the chain and must end it with Show. The
  // asker owns the action, so destroying it withdraws the question.
  NotificationController& Ask(const char* text, std::function<void()> action) {
    return box.Initialize().SetText(text).WithYesButton("OK", {asker, std::move(action)});
  }

  NotificationController& box;
  Node* asker = NewNode("Asker");
};

TEST_CASE_FIXTURE(BoxTest, "a message box shows what was set, and a new one takes its place until it is answered") {
  int first = 0, second = 0;
  Ask("Leave?<br>Really?", [&] { ++first; }).Show();
  Pass(0.4f);
  CHECK(box.IsShowing());
  CHECK(TextOf("Message") == "Leave?\nReally?");
  for (const char* hidden : {"Title", "No", "Exit", "Overlay"}) CHECK(!Shows(hidden));

  Ask("Again?", [&] { ++second; }).WithTitle("Gift", true).Show();
  Pass(0.4f);
  CHECK(Shows("Title"));
  Click("Yes");
  // The first question was only covered, not answered, and comes back with its text once the
  // second is done.
  CHECK(first == 0);
  CHECK(second == 1);
  CHECK(!Shows("Title"));
  CHECK(TextOf("Message") == "Leave?\nReally?");
  Click("Yes");
  CHECK(first == 1);
  CHECK(!box.IsShowing());
  // Hiding must not switch off the node that carries the component.
  CHECK(box.node->IsActive());  // the next one can show
}

TEST_CASE_FIXTURE(BoxTest, "a question comes back after all that has taken its place") {
  int retries = 0, ways = 0;
  auto ask = [&] {
    Ask("Retry?", [&] { ++retries; }).SetErrorTitle().WithNoButton("Home", {asker, [&] { ++ways; }}).Show();
    Pass(0.4f);
  };
  auto tell = [&](const char* text) { box.Initialize().SetText(text).WithYesButton("OK", nullptr).Show(); };
  ask();
  tell("A gift");
  // No time has passed since the gift replaced the question, so this tap neither closes the gift
  // nor answers the question.
  Click("Yes");  // the finger was on its way to the question
  CHECK(TextOf("Message") == "A gift");
  SUBCASE("with all its answers") {
    tell("Another gift");
    Pass(0.4f);
    // The boxes return in reverse order, the latest first, and the question at the very bottom
    // comes last.
    for (const char* text : {"Another gift", "A gift"}) {
      CHECK(TextOf("Message") == text);
      CHECK(!Shows("No"));
      Click("Yes");
    }
    CHECK(TextOf("Message") == "Retry?");
    CHECK(Shows("Title"));
    Click("No");
    CHECK(ways == 1);
  }
  SUBCASE("once, however often it was asked") {
    // The repeated question moves to the top instead of being kept twice: after it and the gift,
    // nothing is left.
    ask();
    Click("Yes");
    CHECK(retries == 1);
    CHECK(TextOf("Message") == "A gift");
    Click("Yes");
  }
  SUBCASE("but not without whoever asked") {
    // The waiting question is dropped with its owner, so the tap on the gift leaves an empty
    // screen.
    Destroy(asker);
    Pass(0.1f);
    Click("Yes");
  }
  // This also discards the boxes that are still waiting, or the question would come back here.
  SUBCASE("but not to the next player") { box.CloseAll(), Pass(0.4f); }
  CHECK(!box.IsShowing());
  CHECK(retries + ways <= 1);
}

TEST_CASE_FIXTURE(BoxTest, "a box that is over closes no later one") {
  SUBCASE("by its time limit") {
    // This limit would strike at 5 s, but its box is hidden after 1 s. The later one is still up
    // at 8 s, so the limit must end with its own box.
    Ask("Wait", nullptr).WithTimeout(5).Show();
    Pass(1);
    box.Hide();
    Pass(1);
    Ask("Later", nullptr).Show();
    Pass(6);
  }
  SUBCASE("by its button, whose action shows the next") {
    // The next box is shown from inside the tap on this one, whose closing must not take the new
    // one along.
    Ask("Retry?", [&] { Ask("It failed again", nullptr).Show(); }).Show();
    Pass(0.4f);
    Click("Yes");
  }
  SUBCASE("while it still shrinks") {
    Ask("Bye", nullptr).Show();
    Pass(0.4f);
    box.Hide();
    // The old box is caught in the middle of shrinking. The new one must stay and reach its full
    // size.
    Pass(0.1f);
    Ask("Hello", nullptr).Show();
    Pass(1);
  }
  CHECK(box.IsShowing());
  CHECK(FindNode("Window")->LocalScale() == Vec3(1));
}

TEST_CASE_FIXTURE(BoxTest, "a failing action leaves the box on the screen") {
  ExpectError("in an event listener: on purpose");
  Ask("Pay?", [] { throw std::runtime_error("on purpose"); }).WithTimeout(2).Show();
  Pass(0.4f);
  // The exception ends in the event listener, before the box has closed. The time limit of 2 s
  // goes on and closes it later.
  Click("Yes");
  CHECK(box.IsShowing());
  Pass(2);
  CHECK(!box.IsShowing());
}

// Every action has to name the node whose end makes it void. A plain nullptr is still accepted for
// a button without an action.
static_assert(!std::is_convertible_v<std::function<void()>, NotificationController::Action>, "it names no owner");

TEST_CASE_FIXTURE(BoxTest, "a box whose owner is gone closes, and calls nobody") {
  int answers = 0;
  Ask("Buy?", [&] { ++answers; }).Show();
  Pass(0.4f);
  Destroy(asker);
  SUBCASE("by itself") { Pass(0.4f); }
  // The tap comes before any frame has passed, so the owner must also be checked at the tap
  // itself.
  SUBCASE("when it is tapped in that frame") { Click("Yes"); }
  CHECK(answers == 0);
  CHECK(!box.IsShowing());
  box.Initialize().SetText("Later").Show();
  Pass(0.4f);
  CHECK(box.IsShowing());
}

TEST_CASE_FIXTURE(BoxTest, "a box takes one answer, however fast the finger is") {
  int answers = 0;
  auto count = [&] { ++answers; };
  std::function<void()> yes = count;
  SUBCASE("while it leaves") {}
  SUBCASE("while the next one comes") {
    yes = [&] { count(), Ask("Really?", count).WithNoButton("No", {asker, count}).Show(); };
  }
  SUBCASE("when what it began fails at once, and asks again") {
    // The new question comes only after the tap has been handled, not from inside it.
    yes = [&] { count(), OnMainThread([&] { Ask("Again?", count).WithNoButton("No", {asker, count}).Show(); }); };
  }
  Ask("Buy?", yes).WithNoButton("No", {asker, count}).Show();
  Pass(0.4f);
  // The taps follow each other within 0.05 s, and a box that comes up meanwhile has buttons of the
  // same names. All actions add to one count, so a second answer from either box would show.
  for (const char* button : {"Yes", "Yes", "No"}) {
    FindNode(button)->Get<Button>()->Click();
    Pass(0.05f);
  }
  CHECK(answers == 1);
}

TEST_CASE_FIXTURE(BoxTest, "a tap that was meant for a box that has just gone doesn't answer the one that comes back") {
  int answers = 0;
  // The box itself owns this question, so it outlives the asker that is destroyed below.
  box.Initialize().SetText("Go home?").WithYesButton("OK", {&box, [&] { ++answers; }}).Show();
  // Show is left out on purpose of the subcases, which finish the chain in different ways.
  Ask("Buy?", nullptr);
  SUBCASE("with its owner") {
    box.Show();
    Pass(0.4f);
    Destroy(asker);
    Pass(0.05f);
  }
  SUBCASE("by its time limit") {
    box.WithTimeout(1).Show();
    Pass(1.05f);
  }
  CHECK(TextOf("Message") == "Go home?");
  // The question has been back for only about 0.05 s, so the first tap is ignored. Click then
  // waits 0.4 s, and the second one counts.
  Click("Yes");
  REQUIRE(answers == 0);
  Click("Yes");
  CHECK(answers == 1);
}

TEST_CASE_FIXTURE(BoxTest, "the words of the box itself are in the player's language") {
  DataFolder folder;
  UseTextTable("German");
  box.ShowPopupNotEnoughResources(nullptr);
  CHECK(TextOf("Title") == "HINWEIS");
  CHECK(TextOf("No") == "Abbrechen");
  CHECK(TextOf("Message").starts_with("Nicht genug"));
}

TEST_CASE_FIXTURE(BoxTest, "a toast fades evenly in game time, and a second one begins anew") {
  auto alpha = [] { return FindNode("Toast")->Get<AlphaGroup>()->Alpha(); };
  box.ShowToast("One");
  Pass(1.5f);
  CHECK(alpha() == doctest::Approx(0.5f).epsilon(0.02));
  Time::SetScale(0);
  Pass(5);
  CHECK(alpha() == doctest::Approx(0.5f).epsilon(0.02));
  Time::SetScale(1);
  // The three durations add up to 3 s: at 0.5 s the toast has grown to half its size, at 2.5 s it
  // still shows, and at 3.1 s it is gone.
  box.ShowToast("Two", 800, 100, 1, 1, 1, true, false);
  Pass(0.5f);
  CHECK(TextOf("Toast") == "Two");
  CHECK(alpha() == 1);
  CHECK(FindNode("Toast")->LocalScale().x == doctest::Approx(0.5f).epsilon(0.05));
  Pass(2);
  CHECK(Shows("Toast"));
  Pass(0.6f);
  CHECK(!Shows("Toast"));
}

TEST_CASE_FIXTURE(BoxTest, "touches can stay blocked for what comes after a box") {
  // The later call wins, so the cross that was just added doesn't show.
  Ask("Go?", [&] { box.HideKeepOverlay(); }).SetInformationTitle().WithExitButton(nullptr).WithoutExitButton().Show();
  Pass(0.4f);
  CHECK(box.IsActive());
  CHECK(TextOf("Title") == "INFORMATION");
  CHECK(!Shows("Exit"));
  Click("Yes");
  CHECK(!box.IsActive());
  // The window is gone, but the overlay stays until HideOverlay is called.
  CHECK(Shows("Overlay"));
  box.HideOverlay();
  CHECK(!Shows("Overlay"));
}

TEST_CASE_FIXTURE(BoxTest, "the cross of a box answers until the box is switched off") {
  int crossed = 0;
  Ask("Sure?", nullptr).WithExitButton({asker, [&] { ++crossed; }}).Show();
  Pass(0.4f);
  Click("Exit");
  CHECK(crossed == 1);
  CHECK(!box.IsShowing());
  Ask("Sure?", nullptr).WithExitButton({asker, [&] { ++crossed; }}).Show();
  // Switching the node off withdraws the action of the cross: the tap below neither counts nor
  // closes the box.
  box.node->SetActive(false);
  box.node->SetActive(true);
  Click("Exit");
  CHECK(crossed == 1);
  CHECK(box.IsShowing());
}
