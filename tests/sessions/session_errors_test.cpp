/*
 * Plants a throw in one chosen kind of call and plays short sessions over it, to see whether they
 * fail or pass as they should. The place and the frame count are static, as the component is made
 * anew by each scene; PlaySabotaged sets both before each session.
 */
#include <doctest/doctest.h>

#include "engine/files/files.h"
#include "engine/scenes/scenes.h"
#include "game/core/events/event_dispatcher.h"
#include "tests/drivers/session.h"
#include "tests/engine/expected_errors.h"

using namespace Engine;
using Varnholt::EventDispatcher, Varnholt::EventID;

/// Runs through every kind of call in each frame, and throws in one of them.
class Saboteur : public Component {
public:
  void OnWake() override {
    Meet("wake hook");
    event.Add(this, [] { Meet("listener"); });
    EventDispatcher::RegisterListener(EventID(1), this, &Saboteur::Hear);
    StartRoutine(InRoutine());
    InTask();
  }
  void OnFrame() override {
    // Frames count on over a restart, so the events are raised just once in a session, at frame
    // 30.
    if (++frames != 30) return;
    event();
    EventDispatcher::PostEvent(EventID(1));
    Meet("frame hook");
  }
  void OnDestroy() override { Meet("destroy hook"); }

  static inline std::string planted;
  static inline int frames = 0;

private:
  static void Meet(const std::string& place) {
    if (place == planted) throw std::runtime_error("planted in a " + place);
  }
  void Hear(Component*, const std::any&) { Meet("posted event"); }
  Routine InRoutine() {
    // Half a second puts the throw in the middle of the first "pass 1", after the code that
    // started the routine has returned.
    co_await Seconds(0.5f);
    Meet("routine");
  }
  Task<> InTask() {
    co_await Seconds(0.5f);
    Meet("task");
  }

  Event<> event;
  FIELDS(Saboteur)
};

static bool PlaySabotaged(const std::string& place, const std::string& steps) {
  const std::string file = Files::Persistent() + "/sabotaged.txt";
  Files::Write(file, "--scene sabotaged --size 54x96\n" + steps);
  Saboteur::planted = place, Saboteur::frames = 0;
  auto define = [] { DefineScene("sabotaged", [](Node& root) { NewNode("saboteur", &root)->Add<Saboteur>(); }); };
  return RunTestbed({"--offscreen", "--fast", "--session", file}, define) == 0;
}

TEST_CASE("a throw fails the session at the step that meets it, unless it is expected") {
  for (const std::string place : {"wake hook", "frame hook", "routine", "task", "listener", "posted event"}) {
    CAPTURE(place);
    ExpectError("planted in a " + place);
    CHECK_FALSE(PlaySabotaged(place, "pass 1\npass 1"));
    // Few frames show that the session stopped at the step that met the throw and didn't play on.
    CHECK(Saboteur::frames < 100);
    CHECK(PlaySabotaged(place, "expect-error planted in a " + place + "\npass 1"));
  }
}

TEST_CASE("a session answers for its end, and for what it expects") {
  CHECK(PlaySabotaged("nowhere", "pass 1\nrestart"));
  ExpectError("planted in a destroy hook");
  CHECK_FALSE(PlaySabotaged("destroy hook", "pass 0.1"));
  // The expectation comes too late here: the restart has already destroyed the component and met
  // the throw. In the last check of this case it stands before the restart, and the session
  // passes.
  CHECK_FALSE(PlaySabotaged("destroy hook", "restart\nexpect-error planted in a destroy hook"));
  // An expected error that never comes is a failure as well.
  CHECK_FALSE(PlaySabotaged("nowhere", "expect-error planted in a destroy hook\npass 0.1"));
  CHECK(PlaySabotaged("destroy hook", "pass 0.1\nexpect-error planted in a destroy hook\nrestart"));
}

TEST_CASE("what the backend refuses to a step fails the session, and ends nothing else") {
  const std::string file = Files::Persistent() + "/refused.txt";
  Files::Write(
      file,
      "--player veteran --size 54x96\nwait Heroes 60\nraided by Widow Thistle to 25 percent");  // no island yet
  CHECK(RunTestbed({"--offscreen", "--fast", "--session", file}) == 1);
}
