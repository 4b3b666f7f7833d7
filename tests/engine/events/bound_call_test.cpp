/*
 * Runs lists of calls that are given as target, method name and argument text, and checks whom
 * they reach. A call without a target starts at the node that is passed to Run and looks upward,
 * here from Button to the Tabs on Panel.
 */
#include "engine/events/bound_call.h"

#include "tests/engine/test_loop.h"

using namespace Engine;

namespace {

class Tabs : public Component {
public:
  void Show(int tab) { shown = tab; }
  void Rename(std::string from, std::string to) { name = from + ">" + to; }
  void Close() { ++closed; }
  int shown = 0, closed = 0;
  std::string name;
  FIELDS(Tabs, shown)
  METHODS(Tabs, Show, Rename, Close)
};

}  // namespace

TEST_CASE("bound calls find whoever has the operation") {
  ExpectError("no object from there upward has Nonsense");
  ExpectError("expected integer, found \"many\"");
  TestLoop loop;
  Node* panel = NewNode("Panel");
  auto* tabs = panel->Add<Tabs>();
  Node* button = NewNode("Button", panel);
  Node* badge = NewNode("Badge");

  BoundCalls calls;
  // Only as many commas split as the method has parameters: Rename gets "a" and "b, c". The fourth
  // and fifth calls fail with the two errors expected above.
  calls.calls = {{{}, "Show", "3"},    {badge, "SetActive", "false"}, {tabs, "Rename", "a, b, c"},
                 {{}, "Nonsense", ""}, {{}, "Show", "many"},          {panel, "Close", ""}};
  calls.Run(*button);
  CHECK(tabs->shown == 3);
  CHECK(!badge->IsActive());
  CHECK(tabs->name == "a>b, c");
  CHECK(tabs->closed == 1);  // although two before it failed

  SUBCASE("with the value of the event") {
    BoundCalls changed;
    changed.calls = {{{}, "Show", ""}, {{}, "Close", ""}};
    // The 8 fills in for the empty argument of Show; Close takes none and runs all the same.
    changed.Run(*button, 8);
    CHECK(tabs->shown == 8);
    CHECK(tabs->closed == 2);
  }
  SUBCASE("but not when its target is gone") {
    calls.calls = {{tabs, "Close", ""}};
    Destroy(panel);
    // Run both before and after the frame that follows Destroy. Neither may log an error, as no
    // expected text covers one.
    calls.Run(*badge);
    loop.Frame();
    calls.Run(*badge);
  }
}
