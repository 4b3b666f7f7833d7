/*
 * Runs the whole game through RunApp, offscreen and with command-line words, and checks its exit
 * code, the order in which it closes and the folder it saves to. Run resets the statics, defines a
 * scene that quits and one that throws, then starts the scene asked for. AppGuest notes its calls.
 */
#include "engine/app/app.h"

#include "tests/engine/data_folder.h"
#include "tests/engine/expected_errors.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

/// Tells what happens to it, and leaves at once.
class AppGuest : public Component {
public:
  void OnStart() override { heard += "start ", Quit(); }
  void OnQuit() override { heard += "quit "; }
  void OnDestroy() override { heard += "destroy "; }
  // Static, because it is read after the guest has been destroyed.
  static inline std::string heard;
  FIELDS(AppGuest)
};

static int Run(const std::string& scene, const std::string& data = "") {
  AnyStatic::ResetAll();
  AppGuest::heard.clear();
  DefineScene("guest", [](Node& root) { NewNode("guest", &root)->Add<AppGuest>(); });
  DefineScene("broken", [](Node&) { throw std::runtime_error("damaged"); });
  std::vector<const char*> words{"game", "--offscreen", "--size", "54x96"};
  // Only the pointer is kept, so data has to live until RunApp returns, as a parameter of Run
  // does.
  if (!data.empty()) words.insert(words.end(), {"--data", data.c_str()});
  return RunApp({.title = "Test", .scene = scene, .fast = true}, int(words.size()), const_cast<char**>(words.data()));
}

TEST_CASE("the game runs until it quits, and closes everything in order") {
  CHECK(Run("guest") == 0);
  CHECK(AppGuest::heard == "start quit destroy ");
}

TEST_CASE("a scene that is missing or damaged ends the game with a message") {
  ExpectError("There is no scene nowhere");
  ExpectError("broken");
  CHECK(Run("nowhere") == 1);
  CHECK(Run("broken") == 1);
}

TEST_CASE("in the folder that is named for a player lies one of the game's own") {
  const DataFolder around;
  // Worked out before the first run, since a run changes what Persistent returns.
  const std::string named = Files::Persistent() + "/mine";
  Run("guest", named);
  CHECK(Files::Persistent() == named + "/varnholt");

  Files::Write(named + "/GlobalData.data", "{}");  // somebody began there when it was all the game's
  Run("guest", named);
  CHECK(Files::Persistent() == named);
}
